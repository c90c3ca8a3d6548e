using QVEngine.LuaType;

namespace Game;

/// <summary>Handles an event. All listeners share <paramref name="data"/>, so changes to it affect the listeners called later.</summary>
public delegate void CallBack_EventHandler(ObjectDictionary? data);

/// <summary>A callback that is registered for an event.</summary>
public sealed class EventListener(int eventID, CallBack_EventHandler? eventCB, bool isOnce)
{
    public int eventID = eventID;
    public CallBack_EventHandler? eventCB = eventCB;
    public bool isOnce = isOnce;
}
