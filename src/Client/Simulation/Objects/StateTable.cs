using System.Collections.Generic;
using static Game.EventMessageType;

namespace Game;

/// <summary>
/// The restrictions that a state imposes on its object, and the events that a role raises when the state starts and ends.
/// </summary>
/// <param name="Key">
/// The key under which the events store the state's map area, such as the water that the role is in. Null if they store none.
/// </param>
internal sealed record StateRow(EventMessageType? Begins = null, EventMessageType? Ends = null, string? Key = null)
{
    public Gate[] Takes { get; init; } = [];

    /// <summary>Whether the state's start and end events are raised even if no skill or script waits for them.</summary>
    public bool IsAlwaysSent { get; init; }

    public bool OutlivesDeath { get; init; }
}

/// <summary>Defines the restrictions and events of each state.</summary>
internal static class StateTable
{
    // What a role can't do while it jumps, is thrown or is in a hole.
    private static readonly Gate[] s_away = [Gate.Joystick, Gate.Food, Gate.Star, Gate.Dead, Gate.Skill];

    public static readonly Dictionary<StateType, StateRow> Rows = new()
    {
        [StateType.Dead] = new(RoleStartDead, RoleEndDead)
        {
            Takes = [Gate.Move, Gate.Rotation, Gate.Joystick, Gate.Skill, Gate.UnEffect, Gate.Food, Gate.Star, Gate.Tool],
            IsAlwaysSent = true,
            OutlivesDeath = true,
        },
        [StateType.Revive] = new(RoleStartRevive, RoleEndRevive) { IsAlwaysSent = true },
        [StateType.Recovery] = new() { OutlivesDeath = true },
        [StateType.Scale] = new(RoleStartScale, RoleEndScale) { Takes = [Gate.Skill] },
        [StateType.Catch] = new(RoleStartCatch, RoleEndCatch),
        [StateType.Poison] = new(RoleStartPoison, RoleEndPoison),
        [StateType.Fight] = new(RoleEnterFight, RoleExitFight),
        [StateType.LockTarget] = new(RoleStartLockTarget, RoleEndLockTarget),
        [StateType.Drowning] = new(RoleStartDrowning, RoleEndDrowning, EventKey.Water),
        [StateType.Star] = new() { OutlivesDeath = true },
        [StateType.Fly] = new(RoleStartFly, RoleEndFly),
        [StateType.Shift] = new(RoleStartShift, RoleEndShift) { Takes = [Gate.Joystick, Gate.Skill] },
        [StateType.Curve] = new(RoleStartCurve, RoleEndCurve) { Takes = s_away },
        [StateType.HighLand] = new(RoleEnterHighLand, RoleExitHighLand) { IsAlwaysSent = true },
        [StateType.Water] = new(RoleEnterWater, RoleExitWater, EventKey.Water) { Takes = [Gate.Skill], IsAlwaysSent = true },
        [StateType.Dive] = new(RoleEnterDive, RoleExitDive, EventKey.Dive),
        [StateType.Bridge] = new(RoleEnterBridge, RoleExitBridge, EventKey.Bridge),
        [StateType.Hole] = new(RoleEnterHole, RoleExitHole, EventKey.Hole) { Takes = s_away },
        [StateType.Grass] = new(RoleEnterGrass, RoleExitGrass, EventKey.Grass) { OutlivesDeath = true },
        [StateType.Climb] = new(RoleEnterClimb, RoleExitClimb, EventKey.Climb),
        [StateType.Victory] = new(RoleEnterVictory, RoleExitVictory, EventKey.Victory) { IsAlwaysSent = true, OutlivesDeath = true },
    };
}
