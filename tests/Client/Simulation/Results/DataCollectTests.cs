/*
 * Checks that GameDataCollect keeps its figures under the ID of a role and accepts the creature ID
 * 1001 without adding it to a role's kills. The roles are added before StartDataCollect, which
 * sizes and fills the per-role data.
 */
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class DataCollectTests
{
    [Fact]
    public void Statistics_are_kept_for_each_role_but_not_for_creatures()
    {
        using Walk walk = new();
        walk.AddRole(team: 1);
        GameDataCollect.StartDataCollect();
        Assert.Equal((2, 2, 1), (GameDataCollect.role_number, GameDataCollect.player_data[1].role_index, GameDataCollect.player_data[1].group_index));

        GameDataCollect.AddKill(2);
        GameDataCollect.AddKill(1001);
        GameDataCollect.AddStarPowerData(2, 5);
        GameDataCollect.AddStarPowerData(2, -3);
        GameDataCollect.AddSkillTimes(2, 3);
        GameDataCollect.BeginSkill(2, 7, 0);
        // The three hits of skill 7 add up to 1 in skill_hit[0], including the one that arrives
        // after skill 8 has begun.
        GameDataCollect.AddSkillHit(2, 7, 0);
        GameDataCollect.AddSkillHit(2, 7, 0);
        GameDataCollect.BeginSkill(2, 8, 0);
        GameDataCollect.AddSkillHit(2, 7, 0);
        GameRoleData data = GameDataCollect.GetPlayerDataByIndex(1);
        Assert.Equal((1, 5, -3, 1), (data.kill, data.star_power_collect, data.star_power_lose, data.skill_hit[0]));
    }
}
