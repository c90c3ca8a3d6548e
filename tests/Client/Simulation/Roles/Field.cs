using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine;
using QVEngine.LuaType;

namespace Zorva.Tests;

/// <summary>A battle without pictures on an open field. It remembers the role events that were posted.</summary>
internal sealed class Field : IDisposable
{
    private readonly List<(int Event, CallBack_EventHandler Listener)> _listeners = [];

    public Field()
    {
        GameLogic.s_standAlone = true;
        RoleModel.InitStateMsgs();
        EngineSystem.s_ins = new EngineSystem { SendNotification = Hear };
        Battle.Begin();
        Map = new TestMap();
        GameLogic.s_match.matchMeta = Rules;
        GameLogic.s_match.mode = Mode;
    }

    public TestMap Map { get; }

    public MatchMeta Rules { get; } = new() { revive_frame = 30, revive_animation_frame = 5, revive_protect_frame = 10, escape_frame = 20, drown_frame = 12 };

    public TestMode Mode { get; } = new();

    /// <summary>What was posted, each as its name and the id of its role.</summary>
    public List<string> Events { get; } = [];

    /// <summary>What the scripts were told.</summary>
    public List<string> Notes { get; } = [];

    private void Hear(object? sender)
    {
        var note = (GameNotificationParam)sender!;
        Notes.Add(string.Join(' ', note.listKeys.Select((key, i) => $"{key}={note.listInts![i]}").Prepend(note.name)));
    }

    public Role Add(int id, int team = 1, RoleType type = RoleType.Role, RoleMeta? meta = null, bool isShown = false)
    {
        Role role = GameMain.s_gameRole.newRole();
        (role.id, role.name) = (id, "role " + id);
        role.model.TeamID = team;
        role.config = new() { id = id, roleType = type, metaRole = meta ?? Meta() };
        if (isShown) role.view = role.model.view = new() { owner = role, model = role.model, animator = new(), gfx = new(), ui = new() };
        GameLogic.s_roles.Add(role);
        GameLogic.s_roles.RoleCount++;
        role.Init(null);
        role.ChangePos(new(5 + id, 0, 5));
        role.model.BornPos = role.model.coord;
        return role;
    }

    public static RoleMeta Meta() => new()
    {
        hp_max = 1000,
        energy_max = 100,
        charge_max = 100,
        speed = Fix.Ratio(1, 10),
        radius = Fix.Ratio(1, 2),
        height = 1,
        vision = 5,
        collect_radius = 1,
        star_power_protect = 10,
    };

    /// <summary>Remembers these events, and lets the test react to them.</summary>
    public void Watch(Action<EventMessageType, ObjectDictionary>? react, params EventMessageType[] types)
    {
        foreach (EventMessageType type in types)
        {
            CallBack_EventHandler listener = cxt =>
            {
                Events.Add($"{type} {cxt.GetInt(EventKey.RoleID)}");
                react?.Invoke(type, cxt!);
            };
            GameMain.s_eventManager.AddEventListener(type, listener, false);
            _listeners.Add(((int)type, listener));
        }
    }

    public void Watch(params EventMessageType[] types) => Watch(null, types);

    public void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            GameLogic.s_logicFrame++;
            GameLogic.s_lockstep.Simulate();
        }
    }

    /// <summary>A hit by that role.</summary>
    public static void Hit(Role victim, Role attacker, int damage) =>
        victim.AddHP(-damage, new ObjectDictionary { [EventKey.RoleAttackerID] = attacker.id });

    public void Dispose()
    {
        foreach ((int type, CallBack_EventHandler listener) in _listeners) GameMain.s_eventManager.RemoveEventListener(type, listener);
        RoleModel.ClearStateMsgs();
        GameLogic.s_standAlone = false;
        EngineSystem.s_ins = null;
        Battle.Begin();
    }

    internal sealed class TestMode : BaseMode
    {
        public List<string> Heard { get; } = [];
        public PoisonManager? Poison { get; set; }

        public override void RoleStartDeadHandler(Role role) => Heard.Add($"start {role.id}");
        public override void RoleEndDeadHandler(Role role) => Heard.Add($"end {role.id}");
        public override PoisonManager? GetPoisionManager() => Poison;
    }
}
