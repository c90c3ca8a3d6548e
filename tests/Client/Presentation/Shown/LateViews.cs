using System;
using System.Collections.Generic;

namespace Zorva.Tests;

/// <summary>How a player misses a part of a battle.</summary>
internal enum Absence
{
    /// <summary>The connection pauses for up to four seconds. All missed logic frames then arrive at once.</summary>
    Pause,
    /// <summary>The connection is lost several times, and the client requests the missed logic frames.</summary>
    Disconnect,
    /// <summary>The player restarts the game and rejoins the battle.</summary>
    Restart,
}

/// <summary>Compares what a player who misses parts of a battle sees with what a player who is always there sees.</summary>
internal sealed class LateViews(GameRun game, int match, int seed, string lineUp)
{
    /// <summary>The number of logic frames after an absence in which the two players may see different things: one second.</summary>
    private const int Settling = 15;

    /// <summary>What the player who is always there sees after each logic frame.</summary>
    private readonly List<ViewSnapshot> _there = Watch(new(game, match, seed, lineUp));

    /// <summary>The number of absences so far.</summary>
    public int Absences { get; private set; }

    /// <summary>Returns the differences in the same battle if the player is absent at random times.</summary>
    public List<string> Compare(Absence absence)
    {
        List<string> differences = [];
        Random random = new(seed);
        int frame = absence == Absence.Restart ? random.Next(100, _there.Count - Settling) : 0, next = frame + Settling, pause = int.MaxValue;
        if (absence == Absence.Restart) Absences++;
        else pause = random.Next(20, 100);
        ShownBattle battle = new(game, match, seed, lineUp, missed: frame);
        for (; frame < _there.Count && !battle.IsOver; frame++)
        {
            if (frame >= pause)
            {
                int missed = Math.Min(random.Next(6, 60), _there.Count - frame);
                if (absence == Absence.Pause) battle.Pause(missed);
                else battle.Reconnect(missed);
                frame += missed;
                next = frame + Settling;
                pause = next + random.Next(20, 100);
                Absences++;
            }
            battle.Step();
            if (frame >= next && frame < _there.Count && !battle.IsOver) differences.AddRange(new ViewSnapshot().DifferencesFrom(_there, frame));
        }
        battle.Leave();
        return differences;
    }

    private static List<ViewSnapshot> Watch(ShownBattle battle)
    {
        const int Most = 1200;
        List<ViewSnapshot> seen = [];
        while (seen.Count < Most)
        {
            battle.Step();
            if (battle.IsOver) break;
            seen.Add(new ViewSnapshot());
        }
        battle.Leave();
        return seen;
    }
}
