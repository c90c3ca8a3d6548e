using QVEngine.LuaType;

namespace Game;

/// <summary>Handles an event. The context isn't copied: changes are visible to the sender and to later listeners.</summary>
public delegate void CallBack_EventHandler(ObjectDictionary? data);

/// <summary>A registration with the event bus.</summary>
public sealed class EventListener(int eventID, CallBack_EventHandler? eventCB, bool isOnce)
{
    public int eventID = eventID;
    public CallBack_EventHandler? eventCB = eventCB;
    public bool isOnce = isOnce;
}
