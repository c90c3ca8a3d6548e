using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Plays sounds for battle events, such as hits and deaths, if the affected role is on the screen. The sounds of skills are played by
/// <see cref="RoleAudio"/>.
/// </summary>
public sealed class BattleSounds
{
    // Sounds for stars are a reward. Players only hear them for the stars that they collect themselves, and for those that their team
    // delivers.
    private static readonly (EventMessageType Event, string Sound, Predicate<Role>? For)[] s_sounds =
    [
        (EventMessageType.RoleFoodCollect, "Eat", null),
        (EventMessageType.RoleStarCollect, "Star", static role => role == GameLogic.s_roles.player),
        (EventMessageType.RoleStarCommit, "Home", static role => role.IsTeammate()),
        (EventMessageType.RoleStartDead, "Fall", null),
        (EventMessageType.RoleStartRevive, "Rise", null),
        (EventMessageType.RoleEnterWater, "Splash", null),
        (EventMessageType.RoleDestroyCollider, "Crash", null),
    ];

    private readonly List<AudioItem> _items = [];
    private readonly List<(EventMessageType Event, CallBack_EventHandler Listener)> _listeners = [];

    /// <summary>The sounds of the current logic frame, and the roles that they belong to.</summary>
    private readonly List<(AudioItem Sound, Role Role)> _due = [];

    public void Init()
    {
        foreach ((EventMessageType type, string sound, Predicate<Role>? isFor) in s_sounds)
        {
            AudioItem item = Load(sound);
            Listen(type, data => Play(item, data, isFor));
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

    /// <param name="isFor">Returns whether the player hears the sound of a role. By default, the player hears it for all roles.</param>
    private void Play(AudioItem item, ObjectDictionary? data, Predicate<Role>? isFor = null)
    {
        if (data != null && GameLogic.s_roles.Get(data.GetInt(EventKey.RoleID)) is { } role && isFor?.Invoke(role) != false) _due.Add((item, role));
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
