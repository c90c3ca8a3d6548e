/*
 * Keeps the pools of reusable timers, one per type, and advances the running timers by one step on
 * each call of Simulate. Init must come first, since it fills the pools that CreateFramer looks
 * up. A created timer is tracked both in its type's active list and through the base class, whose
 * list Simulate walks in priority order. Timers that are ready to remove then go back to their
 * pool through Remove and DestroyFramer.
 */
using System;
using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>Called for each new timer.</summary>
public delegate void CallBack_RecordFramer(int logicFrame, int id, FramerType type);

/// <summary>All timers in the battle.</summary>
public sealed class FramerManager : BaseDataManager<Framer>
{
    /// <summary>
    /// The range cuts off Count, leaving 18 names, so that a type's value is its index. This needs
    /// Count to stay last and the values to run from 0 without gaps.
    /// </summary>
    public static readonly string[] s_aFramerNames = Enum.GetNames<FramerType>()[..(int)FramerType.Count];

    private const int poolCount = 10;

    private readonly Dictionary<FramerType, List<Framer>> mapFrees = [];
    private readonly Dictionary<FramerType, List<Framer>> mapActives = [];
    private CallBack_RecordFramer? funcRecordFramer;

    public void Init()
    {
        for (FramerType type = 0; type < FramerType.Count; type++)
        {
            List<Framer> frees = new(poolCount);
            for (int i = 0; i < poolCount; i++) frees.Add(new(type));
            mapFrees[type] = frees;
            mapActives[type] = [];
        }
    }

    public void SetRecordFunc(CallBack_RecordFramer? func) => funcRecordFramer = func;

    /// <summary>
    /// Takes a timer from the pool, or creates one if the pool is empty. The caller must start it. Returns null if the type doesn't exist.
    /// </summary>
    public Framer? CreateFramer(FramerType type, int delayFrame, int repeatCount, int piority)
    {
        if (!mapFrees.TryGetValue(type, out List<Framer>? frees))
        {
            GameUtil.LogError($"FramerManager.CreateFramer: Can not find Framer type: {type}", GameUtil.CHANNEL_SKILL, true);
            return null;
        }
        Framer framer;
        if (frees.Count > 0)
        {
            framer = frees[0];
            frees.RemoveAt(0);
        }
        else framer = new(type);
        mapActives[type].Add(framer);
        // Must precede Add, which passes the timer to the record function.
        framer.Init(delayFrame, repeatCount, piority);
        Add(framer);
        return framer;
    }

    public override void Add(Framer framer)
    {
        base.Add(framer);
        funcRecordFramer?.Invoke(GameLogic.s_logicFrame, framer.id, framer.type);
    }

    public override void Remove(Framer? framer)
    {
        if (framer == null) return;
        base.Remove(framer);
        DestroyFramer(framer);
    }

    public void DestroyFramer(Framer framer)
    {
        framer.Destroy();
        // Only a timer that was still active returns to the pool. A second call therefore can't
        // pool it twice, which would hand one object to two callers.
        if (mapActives.TryGetValue(framer.type, out List<Framer>? actives) && actives.Remove(framer)) mapFrees[framer.type].Add(framer);
    }

    public void Simulate()
    {
        Sort();
        // Fixed before the loop, so timers appended meanwhile wait for the next call.
        int count = list.Count;
        for (int i = 0; i < count; i++)
        {
            if (list[i].IsRunning) list[i].Simulate();
        }
        // Runs backwards, because a removal shifts only entries that were already visited.
        for (int i = count - 1; i >= 0; i--)
        {
            if (list[i].IsReadyToRemove) Remove(list[i]);
        }
    }

    /// <summary>Sorts the timers by priority. Timers with the same priority stay in the order of their creation.</summary>
    public override void Sort()
    {
        for (int i = 1; i < list.Count; i++)
        {
            Framer framer = list[i];
            int to = i;
            // The strict comparison keeps equal priorities in order: 1a, 3, 1b becomes 1a, 1b, 3.
            for (; to > 0 && list[to - 1].piority > framer.piority; to--) list[to] = list[to - 1];
            list[to] = framer;
        }
    }

    public StringBuilder GetHashString(StringBuilder sb)
    {
        sb.Append("{framers=");
        foreach (Framer framer in list) framer.GetHashString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }
}
