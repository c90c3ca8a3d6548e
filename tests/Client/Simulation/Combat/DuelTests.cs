using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests the skills of Blade, Archer, Mage and Slime. The text files in Duels describe how each fight should go.</summary>
public sealed class DuelTests
{
    private static Fix Tenths(int value) => Fix.Ratio(value, 10);

    private static readonly Dictionary<string, Func<Duel>> s_duels = new()
    {
        ["Slash"] = Slash,
        ["Dash"] = Dash,
        ["Whirl"] = Whirl,
        ["Shot"] = Shot,
        ["Volley"] = Volley,
        ["Bomb"] = Bomb,
        ["Orb"] = Orb,
        ["Daze"] = Daze,
        ["Shield"] = Shield,
        ["Panic"] = Panic,
        ["Thorns"] = Thorns,
    };

    public static TheoryData<string> Names => [.. s_duels.Keys];

    [Theory, MemberData(nameof(Names))]
    public void Each_skill_has_the_effects_that_its_text_file_describes(string name)
    {
        using Duel duel = s_duels[name]();
        duel.Check(name);
    }

    [Theory, InlineData("slow", 0), InlineData("stun", -30)]
    public void Only_a_role_that_is_immune_to_slow_keeps_its_speed(string immunity, int speed)
    {
        using Duel duel = new(tables: Duel.Tables("""
            skills = {{
              id = 100, name = "Frost", type = Game.SkillType.Skill, op = P.aim_around(300),
              actions = {{duration = 5, projectile = P.circle(300), effects = {{type = Effect.AddStateEffect, states = {P.slow(30, 20)}, filters = P.enemies()}}}},
            }},
            """));
        Role enemy = duel.Add("Hero", 12, 10, team: 1);
        enemy.model.mapImmuneStateTags.Add(immunity, immunity);
        duel.Press(duel.Add("Hero", 10, 10, team: 0), "Frost").Run(5);
        Assert.Equal(speed, enemy.model.AttrSpeedBonus);
    }

    [Fact]
    public void Logging_a_fight_does_not_change_it()
    {
        using LogLines log = new();
        GameLog.Init();
        try
        {
            GameLog.s_logEnable = true;
            Array.Fill(GameLog.s_aLogs, true);
            for (GameLogType type = 0; type < GameLogType.Count; type++)
            {
                for (int id = 0; id < 10; id++) GameLog.AddFilter(type, id);
            }
            foreach (string name in s_duels.Keys) Each_skill_has_the_effects_that_its_text_file_describes(name);
        }
        finally
        {
            GameLog.Init();
        }
        string[] calls = ["TriggerManager.HandleNotification: Skill", "ActionSequence.Start", "SkillAction.getProjectile", "Melee.selectTargets: End", "BaseEffect.DoEffect"];
        int at = 0;
        foreach (string step in calls) Assert.True((at = log.FindIndex(at, line => line.Contains(step))) >= 0, step);
    }

    /// <summary>Slash hits three enemies in front, but not the one behind or a teammate. Its cooldown ends in logic frame 12.</summary>
    private static Duel Slash()
    {
        Duel duel = new();
        Role blade = duel.Add("Blade", 10, 10, team: 0);
        duel.Add("Archer", 12, 10, team: 1);
        duel.Add("Mage", 11, Tenths(113), team: 1);
        duel.Add("Blade", Tenths(115), 9, team: 1);
        duel.Add("Archer", 9, 10, team: 1);
        duel.Add("Mage", 11, 10, team: 0);
        return duel.Press(blade, "Slash", 0).Run(11).Press(blade, "Slash", 0).Run(1).Press(blade, "Slash", 0).Run(12);
    }

    /// <summary>The first role dashes through an enemy and stops near the next one. The second role dashes into a wall.</summary>
    private static Duel Dash()
    {
        TestMap map = new(4000);
        map.Add(TestMap.Box(1000, 2200, 100, 100));
        Duel duel = new(map: map);
        Role blade = duel.Add("Blade", 10, 10, team: 0), other = duel.Add("Blade", 10, 20, team: 0);
        duel.Add("Archer", 12, 10, team: 1);
        duel.Add("Mage", 14, 10, team: 1);
        return duel.Press(blade, "Dash", 0).Press(other, "Dash", 90).Run(16);
    }

    /// <summary>Whirl knocks enemies back. They can't walk or use skills until they have recovered.</summary>
    private static Duel Whirl()
    {
        Duel duel = new();
        Role blade = duel.Add("Blade", 10, 10, team: 0);
        duel.Add("Archer", 12, 10, team: 1);
        duel.Add("Mage", 10, 8, team: 1);
        return duel.Press(blade, "Whirl").Run(25);
    }

    /// <summary>One arrow hits an enemy, the other flies to the end of its range.</summary>
    private static Duel Shot()
    {
        Duel duel = new();
        Role archer = duel.Add("Archer", 10, 10, team: 0);
        duel.Add("Blade", 15, 10, team: 1);
        return duel.Press(archer, "Shot", 0).Run(15).Press(archer, "Shot", 180).Run(20);
    }

    /// <summary>All three arrows hit a near enemy, but only one hits a distant enemy.</summary>
    private static Duel Volley()
    {
        Duel duel = new();
        Role archer = duel.Add("Archer", 10, 10, team: 0), other = duel.Add("Archer", 10, 20, team: 0);
        duel.Add("Blade", Tenths(108), 10, team: 1);
        duel.Add("Blade", 14, 20, team: 1);
        return duel.Press(archer, "Volley", 0).Press(other, "Volley", 0).Run(20);
    }

    /// <summary>The flight time of a bomb doesn't depend on the distance. Bombs also break crates.</summary>
    private static Duel Bomb()
    {
        TestMap map = new(4000);
        CollideConfig crate = TestMap.Box(1600, 1100, 40, 40);
        (crate.firmness, crate.ruinTimes) = (1, 1);
        map.Add(crate);
        Duel duel = new(map: map);
        Role archer = duel.Add("Archer", 10, 10, team: 0), other = duel.Add("Archer", 10, 20, team: 0);
        duel.Add("Blade", 15, 10, team: 1);
        duel.Add("Mage", 16, 9, team: 1);
        duel.Add("Mage", 12, 20, team: 1);
        return duel.Press(archer, "Bomb", 0, 600).Press(other, "Bomb", 0, 100).Run(25);
    }

    /// <summary>One orb touches an enemy and hits only that enemy. The other explodes between two enemies and hits both.</summary>
    private static Duel Orb()
    {
        Duel duel = new();
        Role mage = duel.Add("Mage", 10, 10, team: 0), other = duel.Add("Mage", 10, 20, team: 0);
        duel.Add("Blade", 14, 10, team: 1);
        duel.Add("Archer", Tenths(145), Tenths(105), team: 1);
        duel.Add("Blade", 16, 21, team: 1);
        duel.Add("Archer", 16, 19, team: 1);
        return duel.Press(mage, "Orb", 0).Press(other, "Orb", 0).Run(25);
    }

    /// <summary>Dazed enemies can neither walk nor attack.</summary>
    private static Duel Daze()
    {
        Duel duel = new();
        Role mage = duel.Add("Mage", 10, 10, team: 0);
        Role blade = duel.Add("Blade", 12, 10, team: 1);
        duel.Add("Archer", 10, 8, team: 1);
        return duel.Press(mage, "Daze").Run(10).Press(blade, "Slash", 180).Run(18).Press(blade, "Slash", 180).Run(5);
    }

    /// <summary>While the shield lasts, the skills of others have no effect on the mage.</summary>
    private static Duel Shield()
    {
        Duel duel = new();
        Role mage = duel.Add("Mage", 12, 10, team: 0, hp: 500);
        Role blade = duel.Add("Blade", 10, 10, team: 1);
        duel.Press(mage, "Shield");
        for (int i = 0; i < 5; i++) duel.Press(blade, "Slash", 0).Run(12);
        return duel;
    }

    /// <summary>After being hit, a mage runs faster for a while.</summary>
    private static Duel Panic()
    {
        Duel duel = new();
        Role mage = duel.Add("Mage", 11, 10, team: 0);
        Role blade = duel.Add("Blade", 10, 10, team: 1);
        duel.Directions[mage] = 0;
        return duel.Press(blade, "Slash", 0).Run(25);
    }

    /// <summary>When a slime is hit, it damages all roles nearby. If this kills a role, nobody gets the kill.</summary>
    private static Duel Thorns()
    {
        Duel duel = new();
        Role slime = duel.Add("Slime", 11, 10, team: -1);
        Role blade = duel.Add("Blade", 10, 10, team: 1, hp: 30);
        duel.Add("Archer", 11, 11, team: 0);
        duel.Add("Mage", 15, 10, team: 0);
        duel.Press(blade, "Slash", 0).Run(12);
        Assert.Equal(0, slime.model.KillCount);
        return duel;
    }
}
