using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Plays sounds for battle events, such as hits and deaths, if the affected role is on the screen. The sounds of skills are played by
/// <see cref="RoleAudio"/>.
/// </summary>
public sealed class BattleSounds
{
    private static readonly (EventMessageType Event, string Sound)[] s_sounds =
    [
        (EventMessageType.RoleFoodCollect, "Eat"),
        (EventMessageType.RoleStarCollect, "Star"),
        (EventMessageType.RoleStarCommit, "Home"),
        (EventMessageType.RoleStartDead, "Fall"),
        (EventMessageType.RoleStartRevive, "Rise"),
        (EventMessageType.RoleEnterWater, "Splash"),
        (EventMessageType.RoleDestroyCollider, "Crash"),
    ];

    private readonly List<AudioItem> _items = [];
    private readonly List<(EventMessageType Event, CallBack_EventHandler Listener)> _listeners = [];

    public void Init()
    {
        foreach ((EventMessageType type, string sound) in s_sounds)
        {
            AudioItem item = Load(sound);
            Listen(type, data => Play(item, data));
        }
        AudioItem hit = Load("Hit"), hurt = Load("Hurt");
        // Only play these sounds for attacks by roles. Poison and drowning would trigger them continuously.
        Listen(EventMessageType.RoleDamageHP, data =>
        {
            if (data?.GetInt(EventKey.RoleHurtType) != (int)HurtType.RoleAttack) return;
            Play(GameLogic.s_roles.playerId == data.GetInt(EventKey.RoleID) ? hurt : hit, data);
        });
    }

    /// <summary>Stops reacting to events. Sounds that are already playing continue on the results screen.</summary>
    public void End()
    {
        foreach ((EventMessageType type, CallBack_EventHandler listener) in _listeners) GameMain.s_eventManager.RemoveEventListener(type, listener);
        _listeners.Clear();
    }

    public void Destroy()
    {
        foreach (AudioItem item in _items) item.Destroy();
        _items.Clear();
    }

    private AudioItem Load(string name)
    {
        AudioItem item = new();
        item.LoadRes(name);
        item.Init(false, false);
        _items.Add(item);
        return item;
    }

    private void Listen(EventMessageType type, CallBack_EventHandler listener)
    {
        _listeners.Add((type, listener));
        GameMain.s_eventManager.AddEventListener(type, listener, false);
    }

    private static void Play(AudioItem item, ObjectDictionary? data)
    {
        if (data != null && GameLogic.s_roles.Get(data.GetInt(EventKey.RoleID))?.view?.audio is { IsAudible: true }) item.Play();
    }
}
