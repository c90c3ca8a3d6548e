/*
 * Plays battles with a project that contains the samples from the docs page, to prove that they
 * work as printed there. The fixture Mod builds that project once for the whole class, and each
 * test starts its own GameRun on it. Tests begin a battle, advance it frame by frame and look at
 * animators, effects or events until something happens or a limit is reached.
 */
using System;
using System.Linq;
using System.Text.RegularExpressions;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tries the examples from docs/content.md in battles of the test game.</summary>
public sealed class ContentSampleTests : IClassFixture<ContentSampleTests.Mod>, IDisposable
{
    private readonly GameRun _game;

    /// <summary>
    /// xUnit creates a new instance of this class for each test but passes the same Mod, so tests
    /// must not change the project's files.
    /// </summary>
    public ContentSampleTests(Mod mod) => _game = new(mod.Root);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Only valid once a battle has begun. It is looked up on each use, so it follows the current
    /// battle.
    /// </summary>
    private static RoleView Mage => Battle.Current.roles.player!.view!;

    private void BeginAsMage()
    {
        _game.Begin("3p-1s");
        // The countdown before the battle.
        GameRun.Wait(50);
        // Render a frame, because views skip the effects of logic frames that they are far behind.
        _game.Frames(1);
    }

    /// <summary>Runs and renders logic frames in which the mage tries to use a skill, until the condition is met.</summary>
    private bool Use(ActionType skill, Func<bool> until)
    {
        // Gives up after 30 tries of two frames each, which is 60 frames. The condition comes
        // first, so no skill is used if it is already met.
        for (int i = 0; i < 30 && !until(); i++)
        {
            GameRun.Use(skill);
            _game.Frames(2);
        }
        // Asked once more, because the last try may have met the condition.
        return until();
    }

    [Fact]
    public void Role_with_the_controller_plays_its_attacks_and_all_common_animations()
    {
        BeginAsMage();
        Animator animator = Mage.animator!.animator!;
        Assert.True(Use(ActionType.Skill1Use, () => animator.State()!.Name == "Attack_01"));
        Assert.True(Use(ActionType.Skill2Use, () => animator.State() is { Name: "Attack_02", Speed: 1.2f }));
        // Leaves the attack, so that the states below result from the parameters alone.
        animator.Play("Idle");
        foreach ((RoleAnimIntegerAnimationType movement, string state) in ((RoleAnimIntegerAnimationType, string)[])
            [(RoleAnimIntegerAnimationType.Run, "Run"), (RoleAnimIntegerAnimationType.Swim, "Swim"), (RoleAnimIntegerAnimationType.Hit, "Hit_02"), (RoleAnimIntegerAnimationType.Fly, "Fly"), (RoleAnimIntegerAnimationType.Idle, "Idle")])
        {
            // The number has to satisfy a condition of the controller that Mod writes, such as
            // "Animation 2" for Run.
            Mage.animator.SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)movement);
            animator.Advance(0.01f);
            Assert.Equal(state, animator.State()!.Name);
        }
        // Animation still has the value for Idle from the last pass of the loop, so the conditions
        // of Stun and Idle both hold. Stun has to win; the controller lists it first.
        Mage.animator.SetRoleAnimBool(RoleAnimBoolType.Stun, true);
        animator.Advance(0.01f);
        Assert.Equal("Stun", animator.State()!.Name);
    }

    [Fact]
    public void Effects_appear_when_a_role_attacks_and_when_its_bullet_explodes()
    {
        BeginAsMage();
        Assert.True(Use(ActionType.Skill1Use, () => Mage.gfx!.GetGfxPts("Mage_Cast")!.Count > 0));
        // While no such object exists, the comparison with null is false and the mage keeps
        // attacking.
        Assert.True(Use(ActionType.Skill1Use, static () => Scene.Find("Orb_Explode")?.Get<ParticleSystem>()?.Count > 0));
    }

    [Fact]
    public void Both_teams_deliver_stars_on_the_map()
    {
        Battle battle = _game.Begin("1a-2a-3a-1a-2a-3a");
        int[] delivered = new int[2];
        // The event only names the role, so its team is looked up and serves as the index: 0 or 1.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleStarCommit, data => delivered[GameLogic.s_roles.Get(data!.GetInt(EventKey.RoleID))!.model.TeamID]++, false);
        for (int i = 0; i < 2700 && delivered.Contains(0); i++) GameRun.Wait(1);
        Assert.DoesNotContain(0, delivered);
        // Shows that the battle took place on the map from the docs, and not on Map1, which the
        // table named before.
        Assert.Equal("Map2", battle.match.matchMeta.env_name);
    }

    /// <summary>The test game with the page's examples for the mage, its bullet and the star battle.</summary>
    public sealed class Mod : ContentProject
    {
        public Mod()
        {
            // Single fails unless exactly one sample matches, so a second one of the same language
            // on the page needs a distinguishing start here.
            static string Sample(string language, string start = "") => PageTests.Samples(language, "content.md").Single(sample => sample.StartsWith(start));

            (string State, string Condition)[] common = [("Stun", "Stun"), ("Run", "Animation 2"), ("Swim", "Animation 3"), ("Hit_02", "Animation 4"), ("Fly", "Animation 5"), ("Idle", "Animation 1")];
            // Adds two lines per state, such as "rest Run if Animation 2" and "state Run
            // Art/Animation/Attack.clip". One clip is enough for all of them, because the tests
            // only compare state names.
            Write("Art/Animation/Role.controller", "int Animation 1\nbool Stun\n" + string.Concat(common.Select(rest => $"rest {rest.State} if {rest.Condition}\nstate {rest.State} Art/Animation/Attack.clip\n")));
            Write("Art/Animation/Mage.controller", Sample("controller") + "state Attack_03 Art/Animation/Guard.clip\n");
            Write("Prefab/Gfx/Sparks.prefab", Sample("prefab", "ParticleSystem"));
            Write("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", Sample("asset"));
            // This isn't an interpolated string, so the doubled braces reach the Lua file as they
            // are: a list that contains one table.
            Replace("LuaScript/Config/Effects.lua", "\"Bullet_Common_Orb\", prefabs = sparks", "\"Bullet_Common_Orb\", prefabs = {{name = \"Prefab/Gfx/Bullet/Orb_Explode.prefab\"}}");
            Write("Map/Map2.map", Sample("map"));
            // Takes the setting from the page's running text, where it must occur exactly once
            // between backticks. Group 1 leaves the backticks out.
            Replace("LuaScript/Config/Modes/Stars.lua", "env_name = \"Map1\"", Assert.Single(Regex.Matches(PageTests.Pages("content.md").Single(), "`(env_name = .*?)`")).Groups[1].Value);
            // Has to come before AddGame, which deletes some of the small files and copies the
            // game's own over. An error in a sample throws here and so fails all tests of the
            // class.
            ExpectNoMessages(bakesMaps: true);
            AddGame();
        }
    }
}
