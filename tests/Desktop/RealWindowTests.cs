using System;
using System.Linq;
using System.Numerics;
using System.Threading;
using Xunit;

namespace Zorva.Tests;

/// <summary>Starts the real game as a player does. All other tests of the window use the buttons of a <see cref="WindowRun"/>.</summary>
[Trait("Tests", "programs")]
public sealed class RealWindowTests
{
    [Fact]
    public void A_battle_can_be_started_from_the_menu_and_is_rendered()
    {
        Vector2[] entries = FindBattle();
        using VirtualDisplay display = new();
        // A script plays, whatever the keys are.
        using ProgramRun game = new(display.Start(ProgramCopy.Original, "--wander 1"));
        game.WaitFor("the menu", () => game.ReadLog().Contains("The first screen shows"));
        display.FillScreen();
        game.WaitFor("a click on the menu to start the battle", () =>
        {
            foreach (Vector2 entry in entries)
            {
                display.Click(entry);
                Thread.Sleep(500);
            }
            return game.ReadLog().Contains("GameMain.Init complete !");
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

    /// <summary>Returns the places to click in the menu to start the first battle. There are several if the menu has pages.</summary>
    private static Vector2[] FindBattle()
    {
        using GameRun game = new(TestGame.Project);
        return game.BattlesInMenu().FirstOrDefault() is { } path ? [.. path.Select(static click => click.Place)]
            : throw new InvalidOperationException("No entry of the menu starts a battle.");
    }
}
