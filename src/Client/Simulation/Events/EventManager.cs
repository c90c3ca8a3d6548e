using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The event bus. Events are dispatched synchronously, first to their listeners in the order of registration, then to the triggers of
/// skills. If a listener throws, the error is logged and the others still run.
/// </summary>
public sealed class EventManager
{
    /// <summary>The listeners of each event. Events without listeners have no entry.</summary>
    public readonly Dictionary<int, List<EventListener?>> mapListeners = [];

    // One-time listeners to remove at the end of a dispatch. If a listener starts another dispatch, each dispatch only removes its own.
    private readonly List<EventListener> listRemoveCache = [];

    /// <summary>Called once at start-up. Registers the client's own listeners first, so that they run before all others.</summary>
    public void Init()
    {
        mapListeners.Clear();
        listRemoveCache.Clear();
        EventHandler.RegisterEventListeners();
    }

    /// <summary>Adds a listener. Returns false if it is already registered; one-time listeners can be added repeatedly.</summary>
    public bool AddEventListener(int eventID, CallBack_EventHandler? action, bool isOnce)
    {
        if (!isOnce && HasEventListener(eventID, action) != null) return false;
        if (!mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) mapListeners.Add(eventID, listeners = []);
        listeners.Add(new EventListener(eventID, action, isOnce));
        return true;
    }

    public bool AddEventListener(EventMessageType type, CallBack_EventHandler? action, bool isOnce) => AddEventListener((int)type, action, isOnce);

    /// <summary>Returns the callback's newest registration for an event, or null if there is none.</summary>
    public EventListener? HasEventListener(int eventID, CallBack_EventHandler? action)
    {
        if (action == null || !mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) return null;
        for (int i = listeners.Count - 1; i >= 0; i--)
        {
            if (listeners[i]?.eventCB == action) return listeners[i];
        }
        return null;
    }

    public EventListener? HasEventListener(EventMessageType type, CallBack_EventHandler? action) => HasEventListener((int)type, action);

    public bool HasEventListeners() => mapListeners.Count > 0;

    /// <summary>Removes the callback's oldest registration for an event. Returns false if there is none.</summary>
    public bool RemoveEventListener(int eventID, CallBack_EventHandler? action)
    {
        if (!mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) return false;
        bool removed = removeFromList(listeners, action);
        if (listeners.Count == 0) mapListeners.Remove(eventID);
        return removed;
    }

    public bool RemoveEventListener(EventMessageType type, CallBack_EventHandler? action) => RemoveEventListener((int)type, action);

    public bool RemoveEventListeners(int eventID)
    {
        mapListeners.Remove(eventID);
        return true;
    }

    public bool RemoveEventListeners(EventMessageType type) => RemoveEventListeners((int)type);

    public void RemoveAllListeners() => mapListeners.Clear();

    /// <summary>Dispatches an event. Listeners may raise further events, and may add or remove listeners.</summary>
    public void Send(int eventID, ObjectDictionary? data)
    {
        if (mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) Dispatch(eventID, listeners, data);
        GameMain.s_triggerManager.HandleNotification(eventID, data);
    }

    internal void Send(EventMessageType type, ObjectDictionary? data) => Send((int)type, data);

    private void Dispatch(int eventID, List<EventListener?> listeners, ObjectDictionary? data)
    {
        int firstOwn = listRemoveCache.Count;
        for (int i = 0; i < listeners.Count; i++)
        {
            if (listeners[i] is not { eventCB: { } callback } listener) continue;
            callback.Try(data, static (callback, data) => callback(data));
            if (listener.isOnce) listRemoveCache.Add(listener);
        }
        if (listRemoveCache.Count > firstOwn) RemoveCalled(eventID, listeners, firstOwn);
    }

    private void RemoveCalled(int eventID, List<EventListener?> listeners, int firstOwn)
    {
        for (int i = firstOwn; i < listRemoveCache.Count; i++) listeners.Remove(listRemoveCache[i]);
        listRemoveCache.RemoveRange(firstOwn, listRemoveCache.Count - firstOwn);
        // Look up the list again, because a listener may have replaced it with a new one.
        if (mapListeners.TryGetValue(eventID, out List<EventListener?>? current) && current.Count == 0) mapListeners.Remove(eventID);
    }

    private static bool removeFromList(List<EventListener?> list, CallBack_EventHandler? action)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i] is not { } listener || listener.eventCB != action) continue;
            list.RemoveAt(i);
            return true;
        }
        return false;
    }
}
