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
/// A fight on a flat map, with roles and skills that lie beside the tests. Presses come as players' actions; what follows is
/// written down as a text that a person can read, with one hash over all frames at its end.
/// </summary>
internal sealed class Duel : Walk
{
    private static readonly Lazy<GameConfig> s_tables = new(() => LoadTables(ReadOwn));

    private readonly StringBuilder _text = new();
    private readonly List<Watch> _watches = [];
    private int _hash = 17;
    private int _broken;

    /// <param name="seed">One hit in 101 is dodged: a duel has one in which none is.</param>
    public Duel(int seed = 1, TestMap? map = null, GameConfig? tables = null) : base(map ?? new TestMap(4000), isEmpty: true, tables: tables ?? s_tables.Value)
    {
        MathUtil.SetRandomSeed(seed, null);
        TellsRoutes = false;
    }

    private static byte[]? ReadOwn(string module)
    {
        string file = $"{Folder()}/Duels/{module.Replace('.', '/')}.lua";
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    /// <summary>Tables with one more role, the Hero, who has 1000 hit points, 100 energy and these rows.</summary>
    /// <param name="rows">Its "skills" and "passives", as a role's file has them.</param>
    public static GameConfig Tables(string rows) => LoadTables(module => module != "Config.EveryRole" ? ReadOwn(module) : Encoding.UTF8.GetBytes($$"""
        local P = require "Config.Pieces"
        local Effect, State = Game.EffectType, Game.EffectStateType
        return {
          role = {id = 80, name = "Hero", hp_max = 1000, energy_max = 100, charge_max = 100, charge_recovery = 1, speed = 20, radius = 40, height = 160},
          skin = {id = 80, role_char = "Hero"},
          {{rows}}
        }
        """));

    /// <summary>Of the frame that comes next. The first one is 0.</summary>
    public int Frame { get; private set; }

    public string Story => _text.ToString();

    public string Text => $"{_text}hash {(uint)_hash:x8}\n";

    /// <param name="skin">As the tables name it.</param>
    /// <param name="hp">What it has left; 0 for all.</param>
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

    /// <summary>A press in the next frame.</summary>
    /// <param name="degrees">Where the player aims; -1 for a mere tap.</param>
    /// <param name="length">How far, in hundredths.</param>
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
            LookAtBullets();
            LookAtCrates();
            _hash = _hash * 31 + Battle.lockstep.hash;
            Frame++;
        }
        return this;
    }

    private void Note(string what) => _text.Append($"{Frame,-3} {what}\n");

    private string TellEnd(Bullet bullet)
    {
        if (bullet.model.triggerType != BulletTriggerType.Collide) return "ends";
        Role[] touched = [.. Battle.roles.All().Where(role => role.model.TeamID != bullet.roleProjectile.model.TeamID
            && CollisionUtil.CheckCircleCollision(bullet.model.Coord, role.model.Coord, bullet.model.meta.radius, role.model.meta.radius))];
        return touched.Length == 0 ? "hits a wall" : "touches " + string.Join(", ", touched.Select(role => role.name));
    }

    internal static string Units(int hundredths) => $"{hundredths / 100}.{hundredths % 100:00}";
    internal static string Units(Fix length) => Units((length * 100).toInt());
    internal static string At(FixVec3 place) => $"({Units(place.x)}, {Units(place.z)})";

    /// <summary>Compares with the text that lies beside the tests. With DUELS=write it is written anew, for a person to read.</summary>
    public void Check([CallerMemberName] string name = "")
    {
        string file = $"{Folder()}/Duels/{name}.txt";
        if (Environment.GetEnvironmentVariable("DUELS") == "write") File.WriteAllText(file, Text);
        string told = File.Exists(file) ? File.ReadAllText(file) : "";
        if (told == Text) return;
        int same = told.Split('\n').Zip(Text.Split('\n')).TakeWhile(static line => line.First == line.Second).Count();
        Assert.Fail($"{file} tells another fight from line {same + 1} on. If that is meant, run this test with DUELS=write: the text is written anew, and git diff shows what changed.");
    }

    private static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;

    private void LookAtCrates()
    {
        int broken = Config.listGridCell.SelectMany(cell => cell.listCollideConfigs ?? []).Distinct().Count(crate => !crate.isWork);
        if (broken > _broken) Note("a crate breaks");
        _broken = broken;
    }

    // Those that fly, by their ids.
    private readonly HashSet<int> _flying = [];

    private void LookAtBullets()
    {
        foreach (Bullet bullet in Battle.bullets.All())
        {
            bool flies = bullet.model.HasState(StateType.Shift) || bullet.model.HasState(StateType.Curve);
            string what = $"{bullet.roleProjectile.name}'s {bullet.metaView.name}";
            if (flies && _flying.Add(bullet.id)) Note($"{what} leaves, {At(bullet.model.Coord)}");
            if (!flies && _flying.Remove(bullet.id)) Note($"{what} {TellEnd(bullet)} at {At(bullet.model.Coord)}");
        }
    }

    /// <summary>What was seen of a role after the last frame.</summary>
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
            if (model.Alive != _alive) note($"{role.name} {(model.Alive ? "is back" : "dies")}");

            bool moved = model.HasState(StateType.Shift) || model.HasState(StateType.Curve);
            if (moved != _moved) note($"{role.name} {(moved ? "is carried away from" : "comes to rest at")} {At(model.Coord)}, facing {model.Facing2Angle()}°");

            if (model.AttrSpeedBonus != _faster) note($"{role.name} runs {(model.AttrSpeedBonus == 0 ? "as always" : $"{model.AttrSpeedBonus} % faster")}");

            string states = string.Join(", ", role.Components.OfType<BaseEffectState>().Select(state => state.name));
            if (states != _states) note($"{role.name} has {(states == "" ? "no state any more" : states)}");

            string closed = string.Join(", ", s_gates.Where(gate => !gate.Item2(model)).Select(gate => gate.Item1));
            if (closed != _closed) note($"{role.name} can{(closed == "" ? " do everything again" : "not " + closed)}");
            (_hp, _energy, _faster) = (model.Hp, model.Energy, model.AttrSpeedBonus);
            (_alive, _moved, _states, _closed) = (model.Alive, moved, states, closed);
        }
    }
}
