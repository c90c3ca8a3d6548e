using System;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// A battle on a map built by the test. To keep calculations simple, its role is 1 unit wide and high, and moves 0.25 units per logic
/// frame. The role's coord follows one logic frame later, also when it stops.
/// </summary>
internal sealed class Stroll : Walk
{
    public Stroll(TestMap map, Action<MatchMeta>? rules = null)
        : base(map, match =>
        {
            (match.climb_frame, match.drown_frame, match.hole_speed, match.direct_in_water) = (5, 30, 50, true);
            rules?.Invoke(match);
        })
    {
        Model.SetMeta(new RoleMeta { radius = Fix.Ratio(1, 2), height = 1, speed = Fix.Ratio(1, 4), hp_max = 100, vision = 5 });
        Model.initMeta();
        At(2, 2);
    }

    public RoleModel Model => Role.model;

    public static Fix F(double value) => new((int)Math.Round(value * 65536));

    public Stroll At(double x, double z, double y = 0)
    {
        Role.ChangePos(new(F(x), F(y), F(z)));
        Model.NextAimY = F(y);
        return this;
    }

    /// <param name="degrees">The direction in which to steer, or -1 for no steering.</param>
    public Stroll Go(int degrees, int frames = 1, Action? each = null)
    {
        for (int i = 0; i < frames; i++)
        {
            Steer(degrees, 1);
            each?.Invoke();
        }
        return this;
    }

    /// <summary>Steers until the role has entered or left a state. Returns the number of frames that it took.</summary>
    public int Until(StateType state, bool isIn = true, int degrees = -1, int atMost = 100)
    {
        int frames = 0;
        if (Model.HasState(state) != isIn) Steer(degrees, () => ++frames > 0 && Model.HasState(state) == isIn, atMost, $"{(isIn ? "in" : "out of")} {state}");
        return frames;
    }

    public void AssertAt(double x, double z, double within = 0.001)
    {
        double atX = Model.Coord.x.Raw / 65536.0, atZ = Model.Coord.z.Raw / 65536.0;
        Assert.True(Math.Abs(atX - x) <= within && Math.Abs(atZ - z) <= within, $"At {atX}, {atZ}, not at {x}, {z}.");
    }

    /// <summary>Checks that no forced movement is running, and that no ability is still locked or was unlocked too often.</summary>
    public void AssertFree()
    {
        Assert.False(Model.IsMoving());
        Assert.Equal((0, 0, 0, 0, 0), (Model.EnableSkillCount, Model.EnableReceiveLeftJoystickOperationCount, Model.EnableFoodCount, Model.EnableStarCount, Model.EnableDeadCount));
    }
}
