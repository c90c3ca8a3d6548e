/*
 * Plays a whole match between six bots and compares three sources for each role: events counted by
 * the test, the data in GameDataCollect, and the texts on the results screen. The listeners are
 * added after frame 60 and count until the match is left with QuitFight, after which the final
 * results are read.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class ResultsTests
{
    [Fact]
    public void The_results_screen_shows_the_statistics_of_each_role()
    {
        using GameRun game = new();
        game.Run("require('Play').fight { match = 1, seed = 7, lineUp = '1p-2a-3g-1a-2g-3a' }");
        game.Until(static () => GameLogic.s_logicFrame >= 60);
        Dictionary<EventMessageType, int[]> events = [];
        foreach ((EventMessageType type, string who) in new[]
        {
            (EventMessageType.RoleKillComplete, EventKey.RoleAttackerID), (EventMessageType.RoleStartDead, EventKey.RoleID), (EventMessageType.RoleStarCommit, EventKey.RoleID),
        })
        {
            // Slots 1 to 6 belong to the roles. Slot 0 takes all other IDs, so that a creature
            // with ID 1001 can't cause an index error.
            int[] counts = events[type] = new int[7];
            GameMain.s_eventManager.AddEventListener(type, data => counts[data.GetInt(who) is >= 1 and <= 6 and int id ? id : 0]++, false);
        }
        // The results screen doesn't count killed creatures, whose IDs are above 6.
        int[] kills = new int[7];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleKillComplete, data =>
        {
            if (data.GetInt(EventKey.RoleVictimID) <= 6) kills[data.GetInt(EventKey.RoleAttackerID) is <= 6 and int id ? id : 0]++;
        }, false);
        // The bots may not kill anybody.
        GameLogic.s_roles.Get(2)!.AddHP(-9999, new() { [EventKey.RoleAttackerID] = 5 });
        // Frame 1500 is the limit if the match doesn't end by itself before.
        game.Until(static () => GameLogic.s_logicFrame >= 1500 || GameRun.Shows("Results"));
        Assert.True(kills[5] > 0);
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(static () => GameRun.ShowsFinalResults);

        for (int id = 1; id <= 6; id++)
        {
            // Role IDs start at 1, but the index of the collected data starts at 0.
            GameRoleData did = GameDataCollect.GetPlayerDataByIndex(id - 1);
            int[] expected = [.. events.Values.Select(counts => counts[id])];
            Assert.Equal(expected, new[] { did.kill, did.death, did.star_commit });
            AssertShows("scored", did.star_commit);
            AssertShows("found", Stars(did.star_power_collect));
            AssertShows("lost", Stars(-did.star_power_lose));
            // This differs from did.kill, which also includes killed creatures.
            AssertShows("kills", kills[id]);
            AssertShows("deaths", did.death);

            void AssertShows(string name, float expected)
            {
                string? text = GameRun.Text("Results", name + id);
                // The tolerance allows for a text rounded to one decimal: 1.25 shown as 1.3 is off
                // by 0.05.
                Assert.True(float.TryParse(text, CultureInfo.InvariantCulture, out float shown) && MathF.Abs(shown - expected) < 0.051f, $"\"{name}{id}\" shows {text}, but should be {expected}.");
            }
        }
    }

    private static float Stars(int power) => (float)power / RoleModel.s_StarTransValue;
}
