using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Text;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// A fight on a flat map, with the roles of the test game. As in the real game, players' actions start the skills.
/// The course of the fight is recorded as readable text, which ends with a hash over all logic frames.
/// </summary>
internal sealed class Duel : Walk
{
    private readonly StringBuilder _text = new();
    private readonly List<Watch> _watches = [];
    private int _hash = 17;
    private int _broken;

    /// <param name="seed">Roles randomly dodge one in 101 hits. Choose a seed that avoids this.</param>
    public Duel(int seed = 1, TestMap? map = null, GameConfig? tables = null) : base(map ?? new TestMap(4000), isEmpty: true, tables: tables)
    {
        MathUtil.SetRandomSeed(seed, null);
        TellsRoutes = false;
    }

    /// <summary>Returns tables with an additional role, the Hero, which has 1000 HP, 100 energy and the given rows.</summary>
    /// <param name="rows">The Hero's "skills" and "passives", as in the file of a role.</param>
    public static GameConfig Tables(string rows) => LoadTables(module => module != "Config.EveryRole" ? null : Encoding.UTF8.GetBytes($$"""
        local P = require "Config.Pieces"
        local Effect, State = Game.EffectType, Game.EffectStateType
        return {
          role = {id = 80, name = "Hero", hp_max = 1000, energy_max = 100, charge_max = 100, charge_recovery = 1, speed = 20, radius = 40, height = 160},
          skin = {id = 80, role_char = "Hero"},
          {{rows}}
        }
        """));

    /// <summary>The number of the next logic frame, starting with 0.</summary>
    public int Frame { get; private set; }

    public string Story => _text.ToString();

    public string Text => $"{_text}hash {(uint)_hash:x8}\n";

    /// <param name="skin">The name of the skin in the tables.</param>
    /// <param name="hp">The HP at the start, or 0 for the maximum.</param>
    public Role Add(string skin, Fix x, Fix z, int team, int facing = 0, int hp = 0)
    {
        int id = Battle.roles.Count() + 1;
        int same = _watches.Count(watch => watch.Role.name.StartsWith(skin));
        RoleItemConfig item = new()
        {
            id = id,
            name = same == 0 ? skin : $"{skin} {same + 1}",
            skin_id = Config.skinMetas.All().First(meta => meta.name == skin).id,
            groupIndex = team,
            roleType = RoleType.Role,
        };
        item.Init();
        Role role = AddRole(item, null);
        Place(role, x, z);
        role.model.ChangeFacing(facing);
        if (hp > 0) role.model.SetHP(hp);
        _watches.Add(new Watch(role));
        return role;
    }

    /// <summary>Uses a skill in the next logic frame.</summary>
    /// <param name="degrees">The direction of the aim, or -1 for a tap without aiming.</param>
    /// <param name="length">The distance of the aim in hundredths of a unit.</param>
    public Duel Press(Role role, string skill, int degrees = -1, int length = -1)
    {
        int slot = Array.FindIndex(role.skills, own => own?.meta?.name == skill);
        SkillOpJoystickType aim = role.skills[slot]!.meta!.op!.typeJoystick;
        Do(role, ActionType.Skill1Use + slot * (ActionType.Skill2Use - ActionType.Skill1Use), (int)aim, degrees, length, 0);
        Note($"{role.name} presses {skill}{(degrees < 0 ? "" : $" at {degrees}°")}{(length < 0 ? "" : $", {Units(length)} away")}");
        return this;
    }

    public Duel Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Step();
            foreach (Watch watch in _watches) watch.Look(Note);
            NoteBullets();
            NoteCrates();
            _hash = _hash * 31 + Battle.lockstep.hash;
            Frame++;
        }
        return this;
    }

    private void Note(string what) => _text.Append($"{Frame,-3} {what}\n");

    private string DescribeEnd(Bullet bullet)
    {
        if (bullet.model.triggerType != BulletTriggerType.Collide) return "ends";
        Role[] touched = [.. Battle.roles.All().Where(role => role.model.TeamID != bullet.roleProjectile.model.TeamID
            && CollisionUtil.CheckCircleCollision(bullet.model.Coord, role.model.Coord, bullet.model.meta.radius, role.model.meta.radius))];
        return touched.Length == 0 ? "hits a wall" : "touches " + string.Join(", ", touched.Select(role => role.name));
    }

    internal static string Units(int hundredths) => $"{hundredths / 100}.{hundredths % 100:00}";
    internal static string Units(Fix length) => Units((length * 100).toInt());
    internal static string At(FixVec3 place) => $"({Units(place.x)}, {Units(place.z)})";

    /// <summary>Compares the fight with its text file. With the environment variable DUELS=write it updates the file instead.</summary>
    public void Check([CallerMemberName] string name = "")
    {
        string file = $"{Folder()}/Duels/{name}.txt";
        if (Environment.GetEnvironmentVariable("DUELS") == "write") File.WriteAllText(file, Text);
        string expected = File.Exists(file) ? File.ReadAllText(file) : "";
        if (expected == Text) return;
        int same = expected.Split('\n').Zip(Text.Split('\n')).TakeWhile(static line => line.First == line.Second).Count();
        Assert.Fail($"{file} describes another fight from line {same + 1} on. If the change is intended, run this test with DUELS=write to update the file, and check it with git diff.");
    }

    private static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;

    private void NoteCrates()
    {
        int broken = Config.listGridCell.SelectMany(cell => cell.listCollideConfigs ?? []).Distinct().Count(crate => !crate.isWork);
        if (broken > _broken) Note("a crate breaks");
        _broken = broken;
    }

    // The IDs of the bullets in flight.
    private readonly HashSet<int> _flying = [];

    private void NoteBullets()
    {
        foreach (Bullet bullet in Battle.bullets.All())
        {
            bool flies = bullet.model.HasState(StateType.Shift) || bullet.model.HasState(StateType.Curve);
            string what = $"{bullet.roleProjectile.name}'s {bullet.metaView.name}";
            if (flies && _flying.Add(bullet.id)) Note($"{what} starts at {At(bullet.model.Coord)}");
            if (!flies && _flying.Remove(bullet.id)) Note($"{what} {DescribeEnd(bullet)} at {At(bullet.model.Coord)}");
        }
    }

    /// <summary>Notes what has changed about a role since the last logic frame.</summary>
    private sealed class Watch(Role role)
    {
        private static readonly (string, Func<RoleModel, bool>)[] s_gates =
        [
            ("steer", model => model.EnableReceiveLeftJoystickOperation), ("walk", model => model.EnableMove), ("turn", model => model.EnableRotation),
            ("use skills", model => model.EnableSkill), ("pick up", model => model is { EnableFood: true, EnableStar: true, EnableTool: true }),
        ];

        private int _hp = role.model.Hp;
        private int _energy = role.model.Energy;
        private int _faster;
        private string _states = "", _closed = "";
        private bool _moved, _alive = true;

        public Role Role => role;

        public void Look(Action<string> note)
        {
            RoleModel model = role.model;
            if (model.Hp != _hp) note($"{role.name} {model.Hp - _hp:+0;-0}, {model.Hp} left");
            if (model.Energy < _energy) note($"{role.name} pays {_energy - model.Energy} energy");
            if (model.Alive != _alive) note($"{role.name} {(model.Alive ? "respawns" : "dies")}");

            bool moved = model.HasState(StateType.Shift) || model.HasState(StateType.Curve);
            if (moved != _moved) note($"{role.name} {(moved ? "starts a forced move at" : "ends it at")} {At(model.Coord)}, facing {model.Facing2Angle()}°");

            if (model.AttrSpeedBonus != _faster) note($"{role.name} runs {(model.AttrSpeedBonus == 0 ? "at normal speed" : $"{model.AttrSpeedBonus} % faster")}");

            string states = string.Join(", ", role.Components.OfType<BaseEffectState>().Select(state => state.name));
            if (states != _states) note($"{role.name} has {(states == "" ? "no more states" : states)}");

            string closed = string.Join(", ", s_gates.Where(gate => !gate.Item2(model)).Select(gate => gate.Item1));
            if (closed != _closed) note($"{role.name} can{(closed == "" ? " do everything again" : "not " + closed)}");
            (_hp, _energy, _faster) = (model.Hp, model.Energy, model.AttrSpeedBonus);
            (_alive, _moved, _states, _closed) = (model.Alive, moved, states, closed);
        }
    }
}
