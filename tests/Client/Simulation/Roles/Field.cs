/*
 * Sets up a battle on a TestMap with short, fixed timings and lets a test add roles, step frames
 * and read back what happened. Events reach the Events list through the listeners that Watch adds,
 * and script notifications reach Notes through the Hear callback in EngineSystem.s_ins. That
 * instance is static, so a test must dispose its field before it creates another one.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine;
using QVEngine.LuaType;

namespace Zorva.Tests;

/// <summary>A battle on an empty map, without rendering. Records the events that a test watches.</summary>
internal sealed class Field : Walk
{
    public Field() : this(new TestMap()) { }

    /// <summary>
    /// Takes the map as a parameter because the base constructor and the Map property must get the
    /// same instance.
    /// </summary>
    private Field(TestMap map) : base(map, SetRules, isEmpty: true)
    {
        Map = map;
        Battle.match.mode = Mode;
        EngineSystem.s_ins = new EngineSystem { SendNotification = Hear };
    }

    public TestMap Map { get; }

    public TestMode Mode { get; } = new();

    /// <summary>The recorded events, in the form "RoleStartDead 1", where 1 is the ID of the role.</summary>
    public List<string> Events { get; } = [];

    /// <summary>The notifications that were sent to scripts.</summary>
    public List<string> Notes { get; } = [];

    /// <summary>Returns the notifications with these names.</summary>
    public IEnumerable<string> NotesOf(params string[] names) => Notes.Where(note => names.Contains(note.Split(' ')[0]));

    /// <summary>
    /// Tests rely on these numbers. For example, a role killed between two frames is alive again
    /// after exactly 30 calls of Step.
    /// </summary>
    private static void SetRules(MatchMeta match) =>
        (match.revive_frame, match.revive_animation_frame, match.revive_protect_frame, match.escape_frame, match.drown_frame) = (30, 5, 10, 20, 12);

    private void Hear(object? sender)
    {
        var note = (GameNotificationParam)sender!;
        // Joins the name and the key-value pairs with spaces, as in "RoleReviveOpen roleID=1
        // reason=1". A notification without keys becomes just its name, which NotesOf also
        // handles.
        Notes.Add(string.Join(' ', note.listKeys.Select((key, i) => $"{key}={note.listInts?[i]}").Prepend(note.name)));
    }

    /// <summary>
    /// Places the role at x = 5 + id, so role 1 stands at (6, 0, 5) and roles with different IDs
    /// don't overlap exactly.
    /// </summary>
    public Role Add(int id, int team = 1, RoleType type = RoleType.Role, RoleMeta? meta = null, bool isShown = false)
    {
        RoleItemConfig item = new() { id = id, name = "role " + id, roleType = type, groupIndex = team, metaRole = meta ?? Meta() };
        RoleView? view = isShown ? new BareView() : null;
        if (view != null) (view.ui, view.animator, view.gfx) = (new(view), new(view), new(view));
        Role role = AddRole(item, view);
        role.ChangePos(new(5 + id, 0, 5));
        // A role respawns at BornPos by default, so this must follow ChangePos.
        role.model.BornPos = role.model.coord;
        return role;
    }

    /// <summary>A role view that loads no model, so it draws nothing.</summary>
    private sealed class BareView : RoleView
    {
        public override void Init() { }
        public override Zorva.Engine.Material? GetInvisibleMat() => null;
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

    /// <summary>Records these events, and lets the test react to them.</summary>
    public void Watch(Action<EventMessageType, ObjectDictionary>? react, params EventMessageType[] types)
    {
        foreach (EventMessageType type in types)
        {
            GameMain.s_eventManager.AddEventListener(type, cxt =>
            {
                // Recorded before react runs, so events that react raises come later in the list.
                Events.Add($"{type} {cxt.GetInt(EventKey.RoleID)}");
                react?.Invoke(type, cxt!);
            }, false);
        }
    }

    public void Watch(params EventMessageType[] types) => Watch(null, types);

    public void Run(int frames)
    {
        for (int i = 0; i < frames; i++) Step();
    }

    /// <summary>Damages the victim as a hit by the attacker would.</summary>
    public static void Hit(Role victim, Role attacker, int damage) =>
        victim.AddHP(-damage, new ObjectDictionary { [EventKey.RoleAttackerID] = attacker.id });

    public override void Dispose()
    {
        base.Dispose();
        EngineSystem.s_ins = null;
    }

    /// <summary>
    /// Notes the start and end of each death, and offers a poison manager only if a test has set
    /// one.
    /// </summary>
    internal sealed class TestMode : BaseMode
    {
        public List<string> Heard { get; } = [];
        public PoisonManager? Poison { get; set; }

        public override void RoleStartDeadHandler(Role role) => Heard.Add($"start {role.id}");
        public override void RoleEndDeadHandler(Role role) => Heard.Add($"end {role.id}");
        public override PoisonManager? GetPoisionManager() => Poison;
    }
}
