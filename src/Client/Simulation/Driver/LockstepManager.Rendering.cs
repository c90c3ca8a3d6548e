/*
 * Updates the views once per rendered frame by running a fixed list of steps on the current
 * battle, separately from the logic steps in s_steps.
 */
#pragma warning disable RS0030 // Floats are only used for the delta time of rendered frames.

using System;

namespace Game;

public sealed partial class LockstepManager
{
    /// <summary>
    /// Run in array order. The lambdas are static and capture nothing, so the battle and dt must be
    /// passed in.
    /// </summary>
    private static readonly Action<Battle, float>[] s_renderSteps =
    [
        static (battle, dt) => battle.match.Render(dt),
        static (battle, dt) => battle.roles.Render(dt),
        static (battle, dt) => battle.foods.Render(dt),
        static (battle, dt) => battle.stars.Render(dt),
        static (battle, dt) => battle.tools.Render(dt),
        static (battle, dt) => battle.holes.Render(dt),
        static (battle, dt) => battle.bullets.Render(dt),
        static (battle, dt) => battle.grass.Render(dt),
        static (_, dt) => GameLogic.s_ui.Render(dt),
        static (_, dt) => RoleUI.s_damages.Render(dt),
    ];

    /// <summary>Updates all views of the battle for a rendered frame.</summary>
    public void Render(float dt)
    {
        // Each step has its own Try, as in Simulate, so an exception in one doesn't stop the later
        // ones.
        foreach (Action<Battle, float> step in s_renderSteps) Battle.Current.Try(dt, step);
    }
}
