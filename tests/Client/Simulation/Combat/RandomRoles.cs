/*
 * Builds the Lua source of a role file from random numbers, as UTF-8 bytes. Role is the entry
 * point and fills a fixed frame with skills and passives; these draw their actions, which in turn
 * draw bullets, effects and states, each method returning a piece of Lua text. Every draw comes
 * from one seeded generator, so the same seed and the same order of calls give the same files.
 * Adding, removing or reordering a draw therefore changes everything drawn after it.
 */
using System;
using System.Linq;
using System.Text;
using Game;

namespace Zorva.Tests;

/// <summary>Creates role files with random skills. These can use everything that the tables allow, even if it makes no sense.</summary>
internal sealed class RandomRoles(int seed)
{
    /// <summary>
    /// Endings of event names; Actions puts Skill_AJP_ in front of them. The entries of s_events
    /// are complete names.
    /// </summary>
    private static readonly string[] s_jumps = ["ActionComplete", "DamageHP", "ActionInterrupted", "ShiftComplete", "CurveComplete", "Move", "Use"];
    private static readonly string[] s_events =
    [
        "RoleInitComplete", "RoleGenerateComplete", "RoleEndRevive", "RoleAttackHP", "RoleDamageHP", "RoleKillComplete", "RoleEndDead",
        "RoleDestroyCollider", "RoleEnergyReduce", "RoleFoodCollect", "RoleStarCollect", "RoleStarDrop", "RoleStarCommit", "RoleEnterGrass",
        "RoleExitGrass", "RoleEnterFight", "RoleExitFight", "RoleEnterWater", "RoleExitWater", "RoleEnterBridge", "RoleExitHighLand",
        "RoleEnterHole", "RoleExitHole", "RoleEnterVictory", "RoleStartFly", "RoleEndFly", "RoleStartShift", "RoleEndShift", "RoleEndCurve",
        "RoleStartDrowning", "RoleEndLockTarget", "RoleUseSwim", "Skill_1_Use", "Skill_AJP_ActionComplete", "RoleMoveDirChanged",
    ];
    /// <summary>
    /// Complete Lua tables or calls. These strings aren't interpolated, so double braces are a list
    /// that holds one filter, not an escaped brace. P.enemies() is listed twice to be drawn in 2 of
    /// 9 cases.
    /// </summary>
    private static readonly string[] s_filters =
    [
        "P.itself()", "P.itself_in_range()", "P.enemies()", "P.enemies()", "{}", "{{meta = 'TargetFilter', valid = {'state_target'}}}",
        "{{meta = 'TargetFilter', valid = {'attack_source'}}}", "{{meta = 'TagFilter', valid = {'friend', 'summon'}, invalid = {'fly'}}}",
        "{{meta = 'StateTypeFilter', invalid = {'StunState', 'FlyState'}}}",
    ];
    /// <summary>
    /// Only the keys of a condition; Condition adds the braces of the row and of the list around
    /// it.
    /// </summary>
    private static readonly string[] s_conditions =
    [
        "meta = 'PropertyCondition', v1 = 'hp', op = '<', v2 = '50%'", "meta = 'TerrainCondition', op = 'notin', v2 = '1,2'",
        "meta = 'TagCondition', v1 = 'attack_source', op = 'in', v2 = 'enemy'", "meta = 'StateTypeCondition', v1 = 'self', op = 'in', v2 = 'TiredState'",
    ];
    private static readonly string[] s_attributes = [.. RoleAttribute.Names];
    private static readonly string[] s_animations = ["Attack_01", "Attack_02", "Attack_03", "Hit_01", "Idle"];
    private static readonly string[] s_tags = ["climb", "fly", "swim", "boss", "slow"];

    private readonly Random _random = new(seed);

    /// <summary>
    /// Includes both ends, unlike Random.Next, whose upper bound is exclusive.
    /// </summary>
    private int From(int low, int high) => _random.Next(low, high + 1);
    private string One(string[] of) => of[_random.Next(of.Length)];
    /// <summary>
    /// Draws anew at each access, so two flags in the same row are independent. Animation does the
    /// same.
    /// </summary>
    private string Flag => _random.Next(2) == 0 ? "true" : "false";

    /// <summary>Returns 0 in two of three cases.</summary>
    private int Rarely(int most) => _random.Next(3) == 0 ? From(1, most) : 0;

    /// <summary>
    /// Returns a Lua list. The length is drawn first, then row is called once per entry, so each
    /// entry is drawn separately. With least = 0 the list can be empty, "{}".
    /// </summary>
    private string Some(int least, int most, Func<string> row) => $"{{{string.Join(", ", Enumerable.Range(0, From(least, most)).Select(_ => row()))}}}";

    /// <summary>
    /// The role, its skin, bullet and summon share one id, which is what lets Bullet and Effect
    /// refer to them by the role's id alone. Skills and passives append 0 and a digit: for id 7
    /// they are 701 to 706, and the wolf gets passive 706. The text in more goes into the returned
    /// table as further keys.
    /// </summary>
    public byte[] Role(string name, int id, string more = "") => Encoding.UTF8.GetBytes($$"""
        local P = require "Config.Pieces"
        return {
          role = {
            id = {{id}}, name = "{{name}}", hp_max = 1000, hp_recovery = 40, energy_max = 5, energy_recovery = 1, energy_recovery_cycle = 15,
            charge_max = 100, charge_recovery = 1, speed = 24, radius = 40, height = 160, collect_radius = 60, star_top_height = 220,
            camera_y_scale = 50, camera_fov = 40,
          },
          skin = {id = {{id}}, role_char = "Mage"},
          bullets = { {id = {{id}}, name = "{{name}}", name_res = "Arrow"} },
          skills = { {{Skill(id, 1)}}, {{Skill(id, 2)}}, {{Skill(id, 3)}} },
          passives = { {{Passive(id, 4)}}, {{Passive(id, 5)}}, {{Passive(id, 6)}} },
          summons = {
            {id = {{id}}, name = "Wolf {{id}}", name_res = "Slime", hp_max = 200, speed = 20, radius = 40, height = 100, passive_skill = { {{id}}06 } },
          },
          {{more}}
        }
        """);

    private string Skill(int role, int number) =>
        $"{{id = {role}0{number}, name = 'Skill {role}0{number}', type = 2, energy = {From(0, 2)}, cd = {From(5, 60)}, " +
        $"op = P.aim_{One(["place(100, 100, 600)", "line(40, 700, 700)"])}, actions = {Actions(role)}}}";

    /// <summary>
    /// Rarely(1) is 1 in one of three cases, which then yield a Hop. Otherwise one to three events
    /// are drawn, and Distinct drops repetitions, so there can be fewer but not none.
    /// </summary>
    private string Passive(int role, int number) => Rarely(1) == 1 ? Hop(role, number) :
        $"{{id = {role}0{number}, name = 'Passive {role}0{number}', energy = {From(0, 1)}, cd = {From(0, 60)}, " +
        $"events = {{{string.Join(", ", Enumerable.Range(0, From(1, 3)).Select(_ => $"'{One(s_events)}'").Distinct())}}}, conditions = {Condition()}, actions = {Actions(role)}}}";

    /// <summary>A skill with which a role jumps, bounces or teleports all the time.</summary>
    private string Hop(int role, int number) =>
        $"{{id = {role}0{number}, name = 'Hop {role}0{number}', " +
        $"events = {{'{One(["RoleInitComplete", "RoleGenerateComplete", "RoleEnterFight", "RoleDamageHP"])}'}}, actions = {{{{duration = {From(5, 30)}, " +
        $"effects = {{{{type = Game.EffectType.{One(["CurveEffect", "BounceEffect", "TeleportEffect"])}, duration = {From(1, 10)}, distance = {From(-100, 300)}, top = 100, height = 100, filters = P.itself()}}}}, " +
        $"next = {{{{nextEvent = 'Skill_AJP_{One(["CurveComplete", "ActionComplete"])}', nextActionId = 1}}}}}}}}}}";

    private string Condition() => Rarely(1) == 1 ? $"{{{{{One(s_conditions)}}}}}" : "{}";

    /// <summary>
    /// Draws one to three actions. A nextActionId is drawn from 0 to 3 regardless of their number,
    /// so a skill with a single action may well name 3.
    /// </summary>
    private string Actions(int role) => Some(1, 3, () =>
    {
        // Kept in a variable because type and projectile have to agree: bullets go with type 1,
        // ranges with type 0.
        bool ranged = _random.Next(3) == 0;
        // Also limits the effects below: with a duration of 7 their frames lie between 1 and 7,
        // within the action.
        int duration = From(1, 20);
        string reach = ranged ? "bullets = " + Some(1, 2, () => Bullet(role))
            : $"ranges = {{{{type = {From(0, 1)}, range = {From(100, 400)}, dir = {From(1, 180) * 2}, width = {From(50, 300)}, height = {From(50, 400)}, offset = {From(-100, 200)}}}}}";
        // A sensitivity of 180 is the usual case; one in three actions gets 1 to 179 instead.
        return $"{{duration = {duration}, {Animation} canMove = {Flag}, canRotate = {Flag}, sensitivity = {180 - Rarely(179)}, lockingRange = {Rarely(500)}, favorite = {From(0, 4)}, " +
            $"type = {(ranged ? 1 : 0)}, projectile = {{{reach}}}, effects = {Some(1, 4, () => Effect(role, From(1, duration), inAura: false))}, " +
            $"next = {Some(0, 2, () => $"{{nextEvent = 'Skill_AJP_{One(s_jumps)}', nextActionId = {From(0, 3)}, nextConditions = {Condition()}}}")}}}";
    });

    /// <summary>
    /// Brings its own comma, so that the rows stay valid Lua when it is empty.
    /// </summary>
    private string Animation => Rarely(1) == 1 ? $"animation = '{One(s_animations)}'," : "";

    private string Bullet(int role) =>
        $"{{bulletId = {role}, bulletType = {From(0, 1)}, count = {From(1, 5)}, angle = {From(0, 360)}, frame = {From(1, 6)}, offset = {From(-50, 50)}, height = 40, " +
        $"radius = {From(10, 60)}, splashRadius = {From(10, 250)}, explodeDelay = {Rarely(5)}, destroyDelay = {From(0, 10)}, stopCondition = {From(0, 6)}, {Phases(20, 120)}, " +
        $"tracking = {Flag}, sensitivity = {From(0, 20)}, lineType = {From(1, 4)}, distance = {From(100, 700)}, duration = {From(1, 20)}, top = 200, isFree = {Flag}}}";

    /// <summary>
    /// The waits t0 and t2 are mostly 0, but t1 is at least 1, since a shift whose three times are
    /// all empty only logs an error. Effect passes a negative lower bound, so shifts can also go
    /// backwards.
    /// </summary>
    private string Phases(int slowest, int fastest) => $"speed = {From(slowest, fastest)}, t0 = {Rarely(4)}, t1 = {From(1, 12)}, t2 = {Rarely(4)}";

    /// <summary>
    /// Draws one of 18 numbers. HP effects have two of them and added states three, so that these
    /// turn up more often than the others. The parameter inAura is only handed on to State.
    /// </summary>
    private string Effect(int role, int frame, bool inAura)
    {
        // This and the next text are drawn for each effect, even if its type uses neither.
        string heading = $"toward = {From(0, 2)}, direction = {From(0, 3)}, animEffectType = {From(0, 3)}";
        string jump = $"distance = {From(-300, 600)}, duration = {From(1, 20)}, isFree = {Flag}";
        (EffectType type, string own) = From(0, 17) switch
        {
            0 or 1 => (EffectType.HpEffect, $"value = {From(-150, 60)}, percent = {From(-10, 5)}, percentType = {From(0, 2)}, charge = {From(0, 20)}"),
            2 => (EffectType.EnergyEffect, $"value = {From(-2, 2)}"),
            3 => (EffectType.ShiftEffect, $"{Phases(-80, 100)}, stopCondition = {From(0, 6)}, collide_radius = {From(0, 100)}, {heading}"),
            4 => (EffectType.CurveEffect, $"{jump}, top = {From(0, 300)}, horizon = {Flag}, {heading}"),
            5 or 6 or 7 => (EffectType.AddStateEffect, "states = " + Some(1, 2, () => State(role, inAura))),
            8 => (EffectType.RemoveStateEffect, $"stateType = {{'{From(0, 22)}', '{From(0, 22)}'}}"),
            9 => (EffectType.InterruptEffect, $"canStopSkillAction = {Flag}"),
            10 => (EffectType.BounceEffect, $"duration = {From(1, 20)}, height = {From(50, 300)}, heightTime = {From(0, 10)}"),
            11 => (EffectType.DestroyColliderEffect, $"value = {From(1, 6)}, squashDuration = 30"),
            12 => (EffectType.SummonEffect, $"summon_id = {role}, lifetime = {From(1, 60)}, delay = {Rarely(20)}, isFree = {Flag}, isCollide = {Flag}, count = 1"),
            13 => (EffectType.StarPowerEffect, $"value = {From(-20, 20)}"),
            14 => (EffectType.CreateStarPowerEffect, $"value = {From(6, 60)}, radius = {From(50, 300)}"),
            15 => (EffectType.CollectStarPowerEffect, ""),
            16 => (EffectType.ChargeEffect, $"value = {From(-20, 20)}"),
            _ => (EffectType.TeleportEffect, jump),
        };
        // Subtracting 1 makes pr -1 in two of three cases and 0 to 99 in the others.
        return $"{{type = {(int)type}, {Animation} frame = {frame}, pr = {Rarely(100) - 1}, isSingle = {Flag}, triggerType = {From(0, 1)}, " +
            $"restoreTime = {Rarely(12)}, unableEffectTime = {Rarely(12)}, filters = {One(s_filters)}, {own}}}";
    }

    private string State(int role, bool inAura)
    {
        // An aura can't apply further auras.
        var type = (EffectStateType)From(0, 22);
        // This also ends the recursion: State calls Effect for an aura, and Effect can call State
        // again, but with inAura set no further level can follow.
        if (inAura && type == EffectStateType.EffectAuraState) type = EffectStateType.EffectStunState;
        string own = type switch
        {
            EffectStateType.EffectAttributeState => $"attr = '{One(s_attributes)}', value = {From(-80, 80)}",
            EffectStateType.EffectAuraState => $"radius = {From(100, 400)}, cd = {From(1, 10)}, interval = {From(1, 10)}, effects = {{{Effect(role, 1, inAura: true)}}}",
            EffectStateType.EffectFlyState => $"takeoff = {From(1, 6)}, landing = {From(1, 6)}, top = 200",
            EffectStateType.EffectImmuneState => $"states = {{'{One(s_tags)}', '{One(s_tags)}'}}",
            EffectStateType.EffectDestroyColliderState => "value = 2, interval = 3",
            EffectStateType.EffectTagState => $"tags = {{'{One(s_tags)}', '{One(s_tags)}'}}",
            _ => $"canRotate = {Flag}, canStop = {Flag}, squashDuration = 10, freezeType = {From(0, 1)}",
        };
        // One in four states takes its duration from a formula. The second summand is at least 1,
        // so the result lies between 1 and 40 and can't be 0.
        string duration = _random.Next(4) == 0 ? $"exp_duration = 'sum({From(0, 20)}, {From(1, 20)})'" : $"duration = {From(1, 50)}";
        return $"{{type = {(int)type}, {Animation} gfx = 'EF_CH_Common_Stun_0_Common', {duration}, delay = {Rarely(20)}, stack = {From(1, 3)}, stateTags = {{'{One(s_tags)}'}}, {own}}}";
    }
}
