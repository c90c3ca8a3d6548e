using QVEngine.LuaType;

namespace Game;

/// <summary>Hears of an event, with the sender's own context: what it writes there, everybody after it sees.</summary>
public delegate void CallBack_EventHandler(ObjectDictionary? data);

/// <summary>One registration with the event bus.</summary>
public sealed class EventListener(int eventID, CallBack_EventHandler? eventCB, bool isOnce)
{
    public int eventID = eventID;
    public CallBack_EventHandler? eventCB = eventCB;
    public bool isOnce = isOnce;
}
