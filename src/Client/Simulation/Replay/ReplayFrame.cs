using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>What happened in a logic frame, and the state after it.</summary>
public sealed class ReplayFrame
{
    public int frame;
    public int fps;
    public int rtt;
    public int hash;

    /// <summary>The parts of the hash.</summary>
    public readonly List<int> hashes = new(30);

    /// <summary>Four for each random number: itself, what it was drawn for, the kind of object and its id.</summary>
    public readonly List<int> randoms = new(32);

    /// <summary>Two for each timer that began: its id and its kind.</summary>
    public readonly List<int> framers = new(5);

    /// <summary>What the players did.</summary>
    public List<FightPlayerAction>? data;

    /// <summary>The state as text, for those who look for a difference.</summary>
    public string? hashString;

    public void Clear()
    {
        frame = fps = rtt = hash = 0;
        hashes.Clear();
        randoms.Clear();
        framers.Clear();
        data = null;
        hashString = null;
    }
}
