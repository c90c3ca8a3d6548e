using System;
using System.Text;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// One role on a small map, steered frame by frame. It is 1 unit wide and 1 high, and walks a quarter of a unit in a frame.
/// </summary>
internal sealed class Stroll
{
    private readonly StringBuilder _way = new();
    private Action? _act;

    public Stroll(TestMap map, Action<MatchMeta>? match = null)
    {
        Map = map;
        MatchMeta rules = new() { climb_frame = 5, drown_frame = 30, hole_speed = 50, escape_frame = 60, direct_in_water = true };
        match?.Invoke(rules);
        GameLogic.s_match.matchMeta = rules;
        GameLogic.s_logicFrame = 100;
        GameLogic.s_roles.Clear();
        GameLogic.s_holes.Clear();
        GameLogic.s_bridges.Destroy();
        GameLogic.s_bridges.Init();
        Role = GameMain.s_gameRole.newRole();
        Role.id = 1;
        Role.config = new RoleItemConfig();
        Role.model.SetMeta(new RoleMeta { radius = Fix.Ratio(1, 2), height = 1, speed = Fix.Ratio(1, 4), hp_max = 100, vision = 5 });
        Role.model.Init();
        GameLogic.s_roles.Add(Role);
        At(2, 2);
    }

    public TestMap Map { get; }
    public Role Role { get; }
    public RoleModel Model => Role.model;

    public static Fix F(double value) => new((int)Math.Round(value * 65536));

    public Stroll At(double x, double z, double y = 0)
    {
        Role.ChangePos(new(F(x), F(y), F(z)));
        Model.nextAimY = F(y);
        return this;
    }

    /// <summary>Does something once, in the next frame, where the actions of players have their place.</summary>
    public Stroll Act(Action action)
    {
        _act = action;
        return Walk(-1);
    }

    /// <summary>What it does in its last frame shows in the next one.</summary>
    /// <param name="degrees">-1 leaves it alone.</param>
    public Stroll Walk(int degrees, int frames = 1, Action? each = null)
    {
        for (int i = 0; i < frames; i++)
        {
            GameLogic.s_logicFrame++;
            GameLogic.s_roles.BeforeSimulate();
            if (degrees >= 0 && Model.EnableReceiveLeftJoystickOperation) Model.Angle = degrees;
            _act?.Invoke();
            _act = null;
            GameLogic.s_roles.Simulate();
            GameLogic.s_holes.Simulate();
            _way.Append($"{GameLogic.s_logicFrame}: {Model.coord} ");
            for (int type = 1; type < (int)StateType.Count; type++)
            {
                if (Model.HasState((StateType)type) && type != (int)StateType.Recovery) _way.Append((StateType)type).Append(' ');
            }
            _way.AppendLine();
            each?.Invoke();
        }
        return this;
    }

    /// <summary>Steers until it is in that state, and tells after how many frames.</summary>
    public int Until(StateType state, int degrees = -1, int atMost = 100, bool isIn = true)
    {
        for (int frames = 0; frames <= atMost; frames++)
        {
            if (Model.HasState(state) == isIn) return frames;
            Walk(degrees);
        }
        Assert.Fail($"Never {(isIn ? "in" : "out of")} {state}:\n{_way}");
        return 0;
    }

    public void AssertAt(double x, double z, double within = 0.001)
    {
        double dx = Model.coord.x.Raw / 65536.0 - x, dz = Model.coord.z.Raw / 65536.0 - z;
        Assert.True(Math.Abs(dx) <= within && Math.Abs(dz) <= within, $"Not at {x}, {z}:\n{_way}");
    }

    /// <summary>No gate that a movement closes is left closed, or open for good.</summary>
    public void AssertFree()
    {
        Assert.Equal((0, 0, 0, 0, 0), (Model.EnableSkillCount, Model.EnableReceiveLeftJoystickOperationCount, Model.EnableFoodCount, Model.EnableStarCount, Model.EnableDeadCount));
        Assert.False(Model.IsMoving(), _way.ToString());
    }

    public override string ToString() => _way.ToString();
}
