using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class ModeTests
{
    /// <summary>A battle of a mode on the first map, set up as the game does it.</summary>
    private static T Begin<T>(Walk walk, int match, int roles) where T : BaseMode
    {
        Battle battle = walk.Battle;
        battle.match.matchID = match;
        battle.match.Init();
        for (int i = 1; i < roles; i++) walk.AddRole(team: i % 2);
        foreach (Role role in battle.roles.All()) role.model.Life = battle.match.matchMeta.life_max;
        battle.match.ProcessTeams();
        battle.match.ProcessRoles();
        battle.roles.InitStatus();
        battle.match.AdjustRoles();
        return (T)battle.match.mode;
    }

    [Fact]
    public void Teams_begin_on_their_own_marks_and_look_at_each_other()
    {
        using Walk walk = new();
        StarMode mode = Begin<StarMode>(walk, 1, 6);
        Assert.Equal((0, 1), (mode.mainTeam.id, mode.enemyTeam.id));
        Assert.Equal([1, 3, 5], mode.mainTeam.roleSortByIDs.Select(role => role.id));
        foreach (StarTeam team in new[] { mode.mainTeam, mode.enemyTeam })
        {
            List<FixVec3> marks = [.. walk.Config.listRoleGeneraters.Where(mark => mark.rgc.teamID == team.id).Select(mark => new FixVec3(mark.x, 0, mark.z))];
            Assert.Equal(marks.Take(3), team.roleSortByIDs.Select(role => role.model.Coord));
            Assert.All(team.roles, role => Assert.Equal(team.id == 1 ? 270 : 90, role.model.BornFacing));
        }
    }

    [Fact]
    public void The_team_that_brings_enough_stars_home_ends_the_battle()
    {
        using Walk walk = new();
        StarMode mode = Begin<StarMode>(walk, 1, 2);
        mode.enemyTeam.TotalStar = RoleModel.s_StarWinCount - 1;
        Role thief = mode.enemyTeam.GetRole(0);
        thief.model.SetStarPower(RoleModel.s_StarTransValue);
        thief.model.CommitStar();
        Assert.Equal((0, false), (thief.model.StarPower, thief.model.EnableStarSkill));
        Assert.Equal(-RoleModel.s_StarWinCount, mode.GetResult());
        Assert.Equal(1, mode.enemyTeam.getRoleStar(thief.id));
    }

    [Fact]
    public void The_clock_runs_down_to_the_last_whole_second()
    {
        using Walk walk = new();
        StarMode mode = Begin<StarMode>(walk, 1, 2);
        int total = mode.frameMatch;
        Assert.Equal((total / 15, 1, 0), (mode.GetTimeSecondLeft(0), mode.GetTimeSecondLeft(total - 15), mode.GetTimeSecondLeft(total - 14)));
        walk.Battle.logicFrame = total - 14;
        Assert.True(mode.IsTimeUp() && mode.isMatchComplete);
    }

    [Fact]
    public void The_zone_closes_from_all_sides_and_hurts_whoever_stays_outside()
    {
        using Walk walk = new(variant: 2);
        JediMode mode = Begin<JediMode>(walk, 2, 2);
        JediModeMeta rules = mode.meta;
        walk.Place(Fix.Ratio(1, 2), 20);
        int hp = walk.Role.model.Hp;
        walk.Wait(rules.poison_begin_frame + 1);
        Assert.Equal(0, mode.poisonManager.poison.left.Raw);
        walk.Wait(1);
        Assert.Equal(mode.poisonManager.poison.speed, mode.poisonManager.poison.left);
        walk.Steer(-1, () => walk.Role.model.Hp < hp, 300);
        Assert.Equal(hp + rules.poison_damage, walk.Role.model.Hp);
        Assert.False(mode.poisonManager.CheckPoison(new(20, 0, 20)));
    }

    [Fact]
    public void Whoever_is_out_gets_its_rank_and_the_last_one_wins()
    {
        using Walk walk = new(variant: 2);
        Begin<JediMode>(walk, 2, 3);
        RoleManager roles = walk.Battle.roles;
        roles.GetByIndex(2)!.AddHP(-10000, new ObjectDictionary());
        walk.Wait(2);
        walk.Role.AddHP(-10000, new ObjectDictionary());
        walk.Wait(2);
        Assert.Equal([2, 1, 3], roles.All().Select(role => role.Rank));
        Assert.Same(roles.GetByIndex(1), roles.winner);
    }
}
