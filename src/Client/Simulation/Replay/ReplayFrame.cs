using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// The record of one logic frame: the players' actions, the random numbers, the started timers, and the hash of the state at the end of the
/// frame.
/// </summary>
public sealed class ReplayFrame
{
    public int frame;
    public int fps;
    public int rtt;
    public int hash;

    /// <summary>
    /// A hash for each part of the simulation state. <see cref="LockstepManager.GetHash"/> combines them into <see cref="hash"/>.
    /// </summary>
    public readonly List<int> hashes = new(30);

    /// <summary>
    /// Four values for each random number: the number, its <see cref="RandomType"/>, and the type and id of the object that it was drawn for.
    /// </summary>
    public readonly List<int> randoms = new(32);

    /// <summary>Two values for each timer that was started: its id and its <see cref="FramerType"/>.</summary>
    public readonly List<int> framers = new(5);

    /// <summary>The players' actions, or null if there were none.</summary>
    public List<FightPlayerAction>? data;

    /// <summary>The state as text, for finding the cause of a desync. Only recorded if detailed replays are enabled.</summary>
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
