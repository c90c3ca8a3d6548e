/*
 * Runs whole battles through GameRun, controlled by Lua scripts as well as by C#. A test runs a
 * script or calls Begin, advances the game until a condition holds, and then compares static game
 * state, script variables and the log. Leave ends a battle, so that the next one can start in the
 * same game.
 */
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests a battle that a script starts and later replays.</summary>
public sealed class ScriptedBattleTests
{
    /// <summary>
    /// The callbacks store their results in the global variables ready and results, which the test
    /// reads with game.Get. The six entries of lineUp become the six roles counted later.
    /// </summary>
    private const string Start = "Battle = require 'Battle'; Battle.start { match = 1, seed = 42, lineUp = '1p-2a-3g-1a-2s-3t', ready = function() ready = true end, ended = function(r) results = r end }";

    [Fact]
    public void What_a_script_sets_between_two_battles_applies_to_the_next_one()
    {
        using GameRun game = new();
        // These values are set once, before the loop, so the second round proves that they survive
        // a battle.
        game.Run("""
            Game.GameLogic.s_roles.s_nameRolePosRoot = 'Places'
            Game.UIManager.tex_mask = Zorva.Engine.SceneObject('Mask'):Add(Zorva.Engine.Picture)
            """);
        for (int battle = 1; battle <= 2; battle++)
        {
            game.Run($"roles = Game.GameLogic.s_roles Game.GameLogic.s_lockstep.replayManager.info.errorLogUrl = 'http://test/{battle}'");
            // This replay has been loaded, but isn't played.
            GameLogic.s_lockstep.replayManager.listFrames.Add(new());
            game.Begin();
            // Read only after Begin: the URL set beforehand must have been kept, while the frame
            // added to the list must be gone.
            ReplayManager recording = GameLogic.s_lockstep.replayManager;
            Assert.Equal(($"http://test/{battle}", 0, 2), (recording.info.errorLogUrl, recording.GetFrameCount(), recording.info.GetPlayerCount()));
            Assert.Equal((GameLogic.s_roles, "Places", "Mask"), (game.Get("roles"), GameLogic.s_roles.s_nameRolePosRoot, UIManager.tex_mask?.Owner.Name));
            game.Leave();
        }
    }

    [Fact]
    public void Random_bots_make_all_roles_equally_common()
    {
        using GameRun game = new();
        for (int seed = 1; seed <= 3; seed++)
        {
            game.Begin("1p-1r-1x-1x-1x-1x", seed: seed);
            // CountBy yields only skins that occur, so the upper bound is the real check: no skin
            // may be used by three of the six roles.
            Assert.All(GameLogic.s_roles.All().Where(static role => !role.IsNeutral()).CountBy(static role => role.config.skin_id), static skin => Assert.InRange(skin.Value, 1, 2));
            game.Leave();
        }
    }

    [Fact]
    public void A_script_can_start_a_battle_and_replay_it()
    {
        using GameRun game = new();
        using LogLines log = new();
        game.Run(Start);
        game.Until(() => GameLogic.s_logicFrame >= 90);
        Assert.Equal(true, game.Get("ready"));

        // If the state hardly changed, replaying it without a checksum error would prove little.
        Assert.True(GameLogic.s_lockstep.replayManager.listFrames.DistinctBy(frame => frame.hash).Count() > 20);

        GameUtil.SendNotification_StrObject(GameNotification.C2L_QuitFight, null, false);
        // The ended callback sets results, so waiting for it ensures that the battle is over
        // before the replay starts.
        game.Until(() => game.Get("results") != null);
        Assert.True(Battle.Current.IsLeft);
        Assert.Equal(6, GameLogic.s_roles.RoleCount);

        game.Run("assert(Battle.replay())");
        game.Until(() => GameLogic.s_logicFrame >= 30);
        // The replay loads its map, and the camera follows the player's role.
        Assert.NotNull(Scene.Find("Map1"));
        Assert.Same(GameLogic.s_roles.player!.view!.GoHolder, GameMain.s_cameraController!.followTarget);
        // The remaining 60 logic frames take 4 seconds, as in the original battle, even at a low frame rate.
        float begin = Time.Now;
        // 60 frames at 15 per second need about 80 steps of 0.05 seconds. The limit of 200 steps
        // keeps a stalled replay from looping forever.
        for (int i = 0; i < 200 && GameLogic.s_logicFrame < 90; i++) game.Loop.Step(1 / 20f);
        Assert.InRange(Time.Now - begin, 3.9f, 4.1f);
        // The log has been recorded since before the first battle, so this covers both the battle
        // and its replay.
        Assert.DoesNotContain(log, line => line.Contains("CheckSum") || line.Contains("CheckTables"));
    }
}
