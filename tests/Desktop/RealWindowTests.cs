using System;
using System.Linq;
using System.Numerics;
using System.Threading;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Starts the real game as a player does. All other tests of the window use the buttons of a <see cref="WindowRun"/>.</summary>
[Trait("Tests", "programs")]
public sealed class RealWindowTests
{
    private const string BattleIsLoaded = "GameMain.Init complete !";

    [Fact]
    public void A_battle_can_be_started_from_the_menu_and_is_rendered()
    {
        Vector2 entry = FindBattle();
        using VirtualDisplay display = new();
        // A script plays, whatever the keys are.
        using ProgramRun game = new(display.Start(ProgramCopy.Original, "--wander 1"));
        game.WaitFor("the menu", () => game.ReadLog().Contains("The first screen shows"));
        display.FillScreen();
        game.WaitFor("a click on the menu to start the battle", () =>
        {
            display.Click(entry);
            Thread.Sleep(500);
            return game.ReadLog().Contains(BattleIsLoaded);
        });
        game.WaitFor("a rendered scene", () => !ScreenImage.IsBlank(display.Screenshot()));
        int changes = 0;
        byte[] last = display.Screenshot();
        for (int second = 0; second < 15; second++)
        {
            Thread.Sleep(1000);
            byte[] next = display.Screenshot();
            Assert.False(ScreenImage.IsBlank(next), "The window is blank.");
            // On plain ground, only the role itself changes.
            if (ScreenImage.Difference(last, next) > 0.002) changes++;
            last = next;
        }
        // The last ones may be equal: when the player has no lives left, a menu pauses the battle.
        Assert.True(changes >= 8, $"The image in the window is frozen: only {changes} of 15 screenshots showed a change.");
        Assert.DoesNotContain("[Error]", game.Errors);
    }

    /// <summary>Returns the place of the first entry in the menu that starts a battle.</summary>
    private static Vector2 FindBattle()
    {
        using GameRun game = new(TestGame.Project);
        using LogLines log = new();
        // The entries may move at first.
        game.Frames(60);
        for (int i = 0; Scene.Find("UIRoot/MainMenu")!.Below<Button>().ElementAtOrDefault(i) is { } entry; i++)
        {
            Vector3 place = entry.Transform.Position;
            entry.Clicked.Raise(entry.Owner);
            game.Frames(10);
            game.Until(() => !game.Loop.IsLoading);
            if (log.Any(static line => line.Contains(BattleIsLoaded))) return new(place.X, place.Y);
            game.Leave();
            game.Frames(1);
        }
        throw new InvalidOperationException("No entry of the menu starts a battle.");
    }
}
