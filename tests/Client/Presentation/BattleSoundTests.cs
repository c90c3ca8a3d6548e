/*
 * Plays battles in a complete game with a silent backend and judges them by the sounds recorded in
 * backend.Sounds. A battle is started from Lua, and the tests wait for a logic frame or a sound
 * before they interfere with it. The list keeps growing, so a test clears it whenever only later
 * sounds should count.
 */
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class BattleSoundTests
{
    [Fact]
    public void Sound_effects_are_played_only_for_roles_on_the_screen()
    {
        using GameRun game = new();
        NullBackend backend = game.Backend;
        bool WasPlayed(string name) => backend.Sounds.Any(sound => sound.Clip.Name == name);

        // Each skill gets the same looping clip, so it doesn't matter which one a role happens to
        // use.
        foreach (SkillMeta skill in GameMain.s_gameConfig.skillMetas.All()) skill.audio = new() { audio_name = "TestSkill", loop = true };
        game.Run("require 'Battle'.start { match = 1, seed = 42, lineUp = '1a-1a-1a-1a-1a-1a' }; require 'Sounds'.accompany 'TestMusic'");
        game.Until(() => GameLogic.s_logicFrame > 0);
        CameraController camera = GameMain.s_goMainCamera!.Add<CameraController>();
        camera.Init(90, 90, false, 0, 0, 0, 0, 6, new(19, 0, -19.2f), 40);
        camera.SetFollowTarget(GameLogic.s_roles.GetByIndex(0)!.view!.GoHolder);
        game.Until(() => WasPlayed("TestSkill") && WasPlayed("Hit") && WasPlayed("Eat") && WasPlayed("Star") && WasPlayed("TestMusic"));
        // A death is forced, because waiting for one in the simulated battle could take long. It
        // leads to both the fall and the return.
        GameLogic.s_roles.GetByIndex(0)!.model.StartDead();
        game.Until(() => WasPlayed("Fall") && WasPlayed("Rise"));
        // Single also checks that the music was started just once.
        Assert.True(backend.Sounds.Single(sound => sound.Clip.Name == "TestMusic") is { Loops: true, IsStopped: false });
        // A looping sound stops when its skill ends, so there are moments without any.
        game.Until(() => backend.Sounds.Where(sound => sound.Clip.Name == "TestSkill").All(sound => sound is { Loops: true, IsStopped: true }));

        // A client that is catching up doesn't render the battle, and must be silent as well.
        GameMain.s_gameLogic.EnableRender(false);
        backend.Sounds.Clear();
        game.Frames(150);
        Assert.Empty(backend.Sounds);
        GameMain.s_gameLogic.EnableRender(true);
        // Sounds come back, so the silence before was due to the disabled rendering and not to a
        // battle that had ended.
        game.Until(() => backend.Sounds.Count > 0);

        // Move the camera away from all roles.
        camera.SetFollowTarget(null);
        // The target had to be removed first, or the controller would bring the camera back to the
        // role.
        camera.Transform.Position = new(500, 90, 500);
        // The new position takes effect during these frames. Sounds started meanwhile are
        // discarded below.
        game.Frames(2);
        backend.Sounds.Clear();
        game.Frames(150);
        Assert.Empty(backend.Sounds);
    }

    [Fact]
    public void The_music_pauses_together_with_the_battle()
    {
        using GameRun game = new();
        game.Run("Play = require 'Play'; Play.fight({ match = 1, seed = 42, lineUp = '1p-2s' }, print, Play.leave)");
        game.Until(() => game.Backend.Sounds.Any(sound => sound.Loops));
        // The music is the one looping sound in this battle, as Single confirms.
        SilentSound music = game.Backend.Sounds.Single(sound => sound.Loops);
        game.Backend.Input.Add(new RawInput(RawInputKind.Paused));
        game.Until(() => music.IsPaused);
        game.Click("BattleMenu", "go_on");
        game.Until(() => !music.IsPaused);
        // A stopped sound might also count as not paused, so this makes sure that the same music
        // goes on.
        Assert.False(music.IsStopped);
    }

    [Fact]
    public void Sound_effects_are_also_played_in_replays()
    {
        using GameRun game = new();
        NullBackend backend = game.Backend;
        // Play is a global variable in Lua, so that the later call of Play.watch can reach it.
        game.Run("Play = require 'Play'; Play.fight({ match = 1, seed = 42, lineUp = '1p-2a-3g-1a-2g-3a' }, print, Play.leave)");
        game.Until(() => backend.Sounds.Any(sound => sound.Clip.Name == "Hurt"));
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(() => GameRun.Shows("Results"));
        // Without this, the sound from the battle itself would satisfy the wait below.
        backend.Sounds.Clear();
        game.Run("Play.watch()");
        game.Until(() => backend.Sounds.Any(sound => sound.Clip.Name == "Hurt"));
    }

    [Theory]
    [InlineData("Star", EventMessageType.RoleStarCollect, 1)]
    [InlineData("Home", EventMessageType.RoleStarCommit, 3)]
    public void Players_hear_their_own_stars_and_those_that_their_team_delivers(string sound, EventMessageType type, int heard)
    {
        using GameRun game = new();
        game.Run("Play = require 'Play'; Play.fight({ match = 1, seed = 42, lineUp = '1p-2s-3s-1s-2s-3s' }, print, Play.leave)");
        game.Until(() => GameLogic.s_logicFrame > 0);
        Role[] roles = [.. GameLogic.s_roles.All().Take(6)];
        // With the roles in one place, distance from the camera can't be what silences some of
        // them.
        foreach (Role role in roles) role.ChangePos(roles[0].model.coord);
        game.Backend.Sounds.Clear();
        // One event is sent for each of the six roles. Star must be heard once, for the player,
        // and Home three times, for the player's team.
        foreach (Role role in roles) GameMain.s_eventManager.Send(type, new() { [EventKey.RoleID] = role.id });
        game.Frames(5);
        Assert.Equal(heard, game.Backend.Sounds.Count(played => played.Clip.Name == sound));
    }

    /// <summary>
    /// In the first battle the player's death decides. In the second, the required star count is
    /// lowered to 1, so that a single delivery wins.
    /// </summary>
    [Theory]
    [InlineData("Fall", "match = 2, seed = 42, lineUp = '1p-2s'", "player:StartDead()")]
    [InlineData("Home", "match = 1, seed = 42, lineUp = '1p-2s-3s-1s-2s-3s'", "Game.RoleModel.s_StarWinCount = 1; player:SetStarPower(Game.RoleModel.s_StarTransValue); player:CommitStar()")]
    public void The_sound_of_the_event_that_decides_a_battle_is_not_cut_off(string sound, string battle, string end)
    {
        using GameRun game = new();
        game.Run($"Play = require 'Play'; Play.fight({{ {battle} }}, print, Play.leave)");
        game.Until(() => GameLogic.s_logicFrame > 0);
        // The Lua code in end is inserted into a handler, so the deciding event happens within the
        // simulation and not between two frames.
        game.Run($"require('Signals').on('SimulateFinish', function() local player = Game.GameLogic.s_roles.player.model {end} end)");
        game.Until(() => GameRun.Shows("Results"));
        // Two more frames give the change to the results a chance to cut the sound off.
        game.Frames(2);
        Assert.False(game.Backend.Sounds.Single(played => played.Clip.Name == sound).IsStopped);
    }
}
