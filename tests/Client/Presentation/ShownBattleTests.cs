/*
 * Plays battles between bots and checks the picture against the battle's state, against a second
 * client's picture, and after a connection pause. xUnit creates a new instance for each test case,
 * so each has its own GameRun, which Dispose ends.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests whether everything that players see agrees with the battle's state, in real battles between bots.</summary>
public sealed class ShownBattleTests : IDisposable
{
    private const string LineUp = "3p-2a-1g-1a-3g-2a";

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>If this fails after a change, <c>bench -- views</c> finds more examples.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void Players_always_see_the_current_state_of_the_battle(int match)
    {
        // Both battles share one check, so the assertion after the loop reports the faults of both
        // together.
        ViewCheck check = new();
        for (int seed = 1; seed <= 2; seed++)
        {
            // Look runs as the callback for rendered frames, which gives it the successive frames
            // that its patience is counted in.
            ShownBattle battle = new(_game, match, seed, LineUp) { Rendered = check.Look };
            check.Begin($"battle {seed}");
            // A battle that isn't over after 1000 steps is simply left.
            for (int frame = 0; frame < 1000 && !battle.IsOver; frame++) battle.Step();
            battle.Leave();
        }
        Assert.True(check.Faults.Count == 0, string.Join('\n', check.Faults.Values));
    }

    [Fact]
    public void A_client_that_has_caught_up_shows_the_same_as_one_that_was_always_there()
    {
        LateViews views = new(_game, 1, 5, LineUp);
        foreach (Absence absence in Enum.GetValues<Absence>())
        {
            List<string> differences = views.Compare(absence);
            Assert.True(differences.Count == 0, $"{absence}: {string.Join('\n', differences)}");
        }
    }

    [Fact]
    public void If_a_battle_ends_during_a_pause_in_the_connection_the_results_show_the_player()
    {
        ShownBattle battle = new(_game, 1, 1, LineUp);
        for (int frame = 0; frame < 180; frame++) battle.Step();
        battle.Pause(45);
        // The results would be displayed over what the camera shows now.
        Vector3 seen = Camera.Main!.WorldToScreen(GameLogic.s_roles.player!.view!.GoHolder!.Transform.Position);
        // The camera must have followed the player through the pause, to within 100 pixels of the
        // screen's center.
        Assert.True(Vector2.Distance(new(seen.X, seen.Y), Device.ScreenSize / 2) < 100, $"{seen}");
        battle.Leave();
    }
}
