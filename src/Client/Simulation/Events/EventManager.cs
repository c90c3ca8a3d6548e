using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The event bus. An event is told at once, to its listeners in the order of their registration and then to the
/// triggers of skills; when <see cref="Send(int, ObjectDictionary?)"/> returns, every reaction has run. A listener that fails
/// is told in the log and holds up nobody.
/// </summary>
public sealed class EventManager
{
    /// <summary>The listeners of each event. One without any has no entry.</summary>
    public readonly Dictionary<int, List<EventListener?>> mapListeners = [];

    // Dispatches run inside each other and share this list like a stack: each owns what it has added.
    private readonly List<EventListener> listRemoveCache = [];

    /// <summary>Once, at the start of the program: the client's own listeners come before all others.</summary>
    public void Init()
    {
        mapListeners.Clear();
        listRemoveCache.Clear();
        EventHandler.RegisterEventListeners();
    }

    /// <summary>False when the callback listens already. One that listens once is always taken.</summary>
    public bool AddEventListener(int eventID, CallBack_EventHandler? action, bool isOnce)
    {
        if (!isOnce && HasEventListener(eventID, action) != null) return false;
        if (!mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) mapListeners.Add(eventID, listeners = []);
        listeners.Add(new EventListener(eventID, action, isOnce));
        return true;
    }

    public bool AddEventListener(EventMessageType type, CallBack_EventHandler? action, bool isOnce) => AddEventListener((int)type, action, isOnce);

    /// <summary>The newest registration of the callback, or null.</summary>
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

    /// <summary>Takes off the oldest registration of the callback.</summary>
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

    /// <summary>Listeners may send, register and remove while they are called: the list is read anew at each step.</summary>
    public void Send(int eventID, ObjectDictionary? data)
    {
        if (mapListeners.TryGetValue(eventID, out List<EventListener?>? listeners)) Tell(eventID, listeners, data);
        GameMain.s_triggerManager.HandleNotification(eventID, data);
    }

    internal void Send(EventMessageType type, ObjectDictionary? data) => Send((int)type, data);

    private void Tell(int eventID, List<EventListener?> listeners, ObjectDictionary? data)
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
        // A listener may have cleared the event and registered others: theirs is another list.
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
