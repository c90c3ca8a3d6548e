using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

// Starts battles and runs them one logic frame at a time.
internal sealed partial class GameRun
{
    /// <summary>Starts a battle as the menu does. Logic frames only run when the test calls <see cref="Push()"/>.</summary>
    public Battle Begin(string lineUp = "1p-2h-3a-1g-2t-3a", int match = 1, int seed = 42, bool waits = true)
    {
        Run($"Battle = require 'Battle'; results, failed = nil, nil; Battle.start {{ match = {match}, seed = {seed}, lineUp = '{lineUp}', " +
            "run = function() end, ended = function(r) results = r end, failed = function() failed = true end }");
        if (waits) Until(GameMain.s_gameLogic.IsLogicEnable);
        return Battle.Current;
    }

    /// <summary>Runs logic frames in which both players walk in squares and use their skills. Returns the hash of each frame.</summary>
    public static List<int> Push(int count)
    {
        List<int> hashes = [];
        for (int i = 0; i < count; i++) hashes.Add(Push());
        return hashes;
    }

    /// <summary>Runs one logic frame and returns its hash.</summary>
    public static int Push() => Push(Actions(GameMain.s_gameServer.nCurFrame));

    /// <summary>Runs one logic frame with the given actions of players.</summary>
    public static int Push(IEnumerable<FightPlayerAction> actions)
    {
        LockstepLockStepUpdatePush push = new() { step = GameMain.s_gameServer.nCurFrame++ };
        push.playerActions.AddRange(actions);
        GameMain.s_gameLogic.LockStepUpdate(push);
        return GameLogic.s_lockstep.hash;
    }

    /// <summary>Runs logic frames without actions of players.</summary>
    public static void Wait(int count)
    {
        for (int i = 0; i < count; i++) Push([]);
    }

    /// <summary>Runs a logic frame in which the player uses a skill. By default, the skill aims automatically.</summary>
    public static void Use(ActionType skill, SkillOpJoystickType aim = SkillOpJoystickType.Fix, int direction = -1, int length = -1)
    {
        FightPlayerAction player = new() { roleIndex = 1 };
        player.actions.Add(Table.Action(skill, (int)aim, direction, length, 0));
        Push([player]);
    }

    /// <summary>Returns the numbers on the result cards: each role's delivered, gained and lost stars, its kills and deaths.</summary>
    public string Cards()
    {
        Run("kills = {} for i, role in ipairs(results.roles) do kills['of' .. i] = role.kills end");
        return string.Join(", ", Enumerable.Range(0, 6).Select(GameDataCollect.GetPlayerDataByIndex)
            .Select((did, i) => $"{did.star_commit} {did.star_power_collect} {did.star_power_lose} {Get($"kills.of{i + 1}")} {did.death}"));
    }

    /// <summary>Returns both players' actions for a logic frame. Player 2 comes first, because clients must accept any order.</summary>
    public static IEnumerable<FightPlayerAction> Actions(int step)
    {
        for (int id = 2; id > 0; id--)
        {
            FightPlayerAction player = new() { roleIndex = id };
            player.actions.Add(Table.Action(ActionType.Move, (step / 40 + id) * 90 % 360));
            if (step % 20 == id) player.actions.Add(Table.Action(step % 40 < 20 ? ActionType.Skill1Use : ActionType.Skill2Use, 0, step % 360, 300, 0));
            yield return player;
        }
    }
}
