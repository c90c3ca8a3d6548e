using System;
using System.Collections.Generic;
using Game;

namespace Zorva.Tests;

/// <summary>
/// Compares what the local player sees and hears with the battle's state, according to a list of rules. Call <see cref="Look"/> after every
/// rendered frame.
/// </summary>
internal sealed partial class ViewCheck
{
    /// <summary>A rule that was broken: how often, for how many rendered frames in total, and an example.</summary>
    public sealed record Fault(string Rule, string Example)
    {
        public int Times { get; set; }
        public int Frames { get; set; }
    }

    /// <summary>
    /// The number of rendered frames (0.2 seconds) after which a change must be visible. Views follow the simulation with a delay of one
    /// logic frame, and changes in grass take another one or two.
    /// </summary>
    private const int Soon = 12;

    /// <summary>The first and the last rendered frame in which a rule was broken for something.</summary>
    private readonly Dictionary<(string Rule, object Subject), (int First, int Last)> _broken = [];

    public SortedDictionary<string, Fault> Faults { get; } = [];

    /// <summary>The number of rendered frames that have been checked.</summary>
    public int Frames { get; private set; }

    /// <summary>Describes the current battle, for the examples.</summary>
    public string Battle { get; set; } = "";

    public void Look()
    {
        // The opening ceremony shows the roles in its own way.
        if (Game.Battle.Current.IsLeft || !GameMain.s_gameLogic.IsLogicEnable() || !GameMain.s_gameLogic.HasPreOver())
        {
            _hit.Clear();
            return;
        }
        Frames++;
        foreach (Role role in GameLogic.s_roles.All()) LookAt(role);
        foreach (Bullet bullet in GameLogic.s_bullets.All()) LookAt(bullet);
        foreach (Food food in GameLogic.s_foods.All()) LookAt(food);
        foreach (Star star in GameLogic.s_stars.All()) LookAt(star);
        foreach (GrassConfig_Fix patch in GameMain.s_gameConfig.listGrasses) LookAt(patch);
        if (GameLogic.s_roles.player is { } player && player.IsPlayer()) LookAtPanel(player);
        Listen();
    }

    /// <param name="holds">Whether the screen agrees with the battle.</param>
    /// <param name="patience">The number of successive rendered frames in which the rule may be broken.</param>
    private void Expect(bool holds, string rule, object subject, int patience, Func<string> describe)
    {
        if (holds) return;
        int first = _broken.TryGetValue((rule, subject), out var broken) && broken.Last == Frames - 1 ? broken.First : Frames;
        _broken[(rule, subject)] = (first, Frames);
        int late = Frames - first + 1 - patience;
        if (late < 1) return;
        if (!Faults.TryGetValue(rule, out Fault? fault)) Faults[rule] = fault = new(rule, $"{Battle}, logic frame {GameLogic.s_logicFrame}: {describe()}");
        fault.Frames++;
        if (late == 1) fault.Times++;
    }
}
