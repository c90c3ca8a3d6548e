using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ResultsTests
{
    [Fact]
    public void The_results_screen_shows_the_statistics_of_each_role()
    {
        using GameRun game = new();
        game.Run("require('UI.MainMenu').close() require('Play').start('stars')");
        game.Until(() => GameLogic.s_logicFrame >= 1);
        Dictionary<EventMessageType, int[]> events = [];
        foreach ((EventMessageType type, string who) in new[]
        {
            (EventMessageType.RoleKillComplete, EventKey.RoleAttackerID), (EventMessageType.RoleStartDead, EventKey.RoleID), (EventMessageType.RoleStarCommit, EventKey.RoleID),
        })
        {
            int[] counts = events[type] = new int[7];
            GameMain.s_eventManager.AddEventListener(type, data => counts[data.GetInt(who) is >= 1 and <= 6 and int id ? id : 0]++, false);
        }
        // The results screen doesn't count killed creatures, whose IDs are above 6.
        int[] kills = new int[7];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleKillComplete, data =>
        {
            if (data.GetInt(EventKey.RoleVictimID) <= 6) kills[data.GetInt(EventKey.RoleAttackerID) is <= 6 and int id ? id : 0]++;
        }, false);
        for (int i = 0; i < 8000 && (GameLogic.s_logicFrame < 1500 || events[EventMessageType.RoleKillComplete].Skip(1).Sum() == 0); i++) game.Loop.Step(1 / 10f);
        game.Run("require('Signals').send('QuitFight', {})");
        for (int i = 0; i < 100; i++) game.Loop.Step(1 / 10f);

        Assert.True(events[EventMessageType.RoleKillComplete].Skip(1).Sum() > 0);
        for (int id = 1; id <= 6; id++)
        {
            GameRoleData did = GameDataCollect.GetPlayerDataByIndex(id - 1);
            int[] expected = [.. events.Values.Select(counts => counts[id])];
            Assert.Equal(expected, new[] { did.kill, did.death, did.star_commit });
            // After the role's name, captions and numbers alternate.
            IEnumerable<string> shown = Scene.FindAny("role" + id)!.Below<Label>().Skip(1).Where((_, i) => i % 2 == 1).Select(label => label.Text);
            Assert.Equal([did.star_commit.ToString(), Stars(did.star_power_collect), Stars(-did.star_power_lose), kills[id].ToString(), did.death.ToString()], shown);
        }
    }

    private static string Stars(int power) => ((float)power / RoleModel.s_StarTransValue).ToString("0.0", CultureInfo.InvariantCulture);
}
