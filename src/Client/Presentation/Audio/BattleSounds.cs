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

    /// <summary>The sounds of the current logic frame, and the roles that they belong to.</summary>
    private readonly List<(AudioItem Sound, Role Role)> _due = [];

    public void Init()
    {
        foreach ((EventMessageType type, string sound) in s_sounds)
        {
            AudioItem item = Load(sound);
            Listen(type, data => Play(item, data));
        }
        AudioItem hit = Load("Hit"), hurt = Load("Hurt");
        Listen(EventMessageType.RoleDamageHP, data =>
        {
            // Poison and drowning would trigger these sounds continuously.
            if (data == null || (HurtType)data.GetInt(EventKey.RoleHurtType) is HurtType.Poison or HurtType.Drowning) return;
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

    private void Play(AudioItem item, ObjectDictionary? data)
    {
        if (data != null && GameLogic.s_roles.Get(data.GetInt(EventKey.RoleID)) is { } role) _due.Add((item, role));
    }

    /// <summary>
    /// Plays the sounds of a logic frame. Called at its end, because roles that hide in grass can't be heard, and a hit reveals them only
    /// after its event.
    /// </summary>
    public void Simulate()
    {
        foreach ((AudioItem sound, Role role) in _due)
        {
            if (role.view?.audio is { IsAudible: true }) sound.Play();
        }
        _due.Clear();
    }
}
