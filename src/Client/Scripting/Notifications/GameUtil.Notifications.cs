using QVEngine;
using QVEngine.LuaType;

namespace Game;

public static partial class GameUtil
{
    // Reused for every notification, so scripts must read the parameters before their handler returns.
    public static readonly GameNotificationParam s_mapStrObject = new(GameNotificationType.Object);
    public static readonly GameNotificationParam s_mapStrInt = new(GameNotificationType.Int);
    public static readonly GameNotificationParam s_mapStrFloat = new(GameNotificationType.Float);
    public static readonly GameNotificationParam s_mapStrStr = new(GameNotificationType.String);

    /// <summary>Notifies the scripts, whose handlers run before this method returns. Does nothing if the name is empty.</summary>
    /// <param name="bReturn">Whether to return <paramref name="body"/> to its pool afterwards.</param>
    public static void SendNotification_StrObject(string? name, ObjectDictionary? body, bool bReturn)
    {
        if (Send(name, s_mapStrObject, s_mapStrObject.listObjects!, body) && bReturn) GameMain.s_pool.ReturnObjectDictionary(body);
    }

    public static void SendNotification_StrInt(string? name, StringIntDictionary? body, bool bReturn)
    {
        if (Send(name, s_mapStrInt, s_mapStrInt.listInts!, body) && bReturn) GameMain.s_pool.ReturnStrIntDictionary(body);
    }

    public static void SendNotification_StrFloat(string? name, StringFloatDictionary? body, bool bReturn)
    {
        if (Send(name, s_mapStrFloat, s_mapStrFloat.listFloats!, body) && bReturn) GameMain.s_pool.ReturnStrFloatDictionary(body);
    }

    public static void SendNotification_StrStr(string? name, StringStringDictionary? body, bool bReturn)
    {
        if (Send(name, s_mapStrStr, s_mapStrStr.listStrings!, body) && bReturn) GameMain.s_pool.ReturnStrStrDictionary(body);
    }

    private static bool Send<T>(string? name, GameNotificationParam param, ValueList<T> values, ValueDictionary<T>? body)
    {
        if (string.IsNullOrEmpty(name)) return false;
        param.name = name;
        param.Clear();
        body?.GetKeyValues(param.listKeys, values);
        EngineSystem.Instance?.SendNotification.Try(param, static (listeners, param) => listeners(param));
        return true;
    }
}
