using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// Requests the player's skills, one at a time. A request acts only when it comes back from the server. Until then nobody knows
/// when another skill can follow, and all clients would reject it.
/// </summary>
internal sealed class SkillQueue
{
    /// <summary>Logic frames after which a request counts as lost, as when the connection broke.</summary>
    private const int LongestTrip = 15;

    /// <summary>Skills that were pressed too early, in the order of the presses.</summary>
    private readonly List<UIJoystick_Skill> _presses = [];

    /// <summary>Logic frames until each of the last few requests came back.</summary>
    private readonly int[] _trips = [1, 1, 1, 1];

    private int _tripCount, _request = -LongestTrip;

    /// <summary>A request hasn't come back yet.</summary>
    public bool IsWaiting => GameLogic.s_logicFrame - _request < LongestTrip;

    public void Add(UIJoystick_Skill skill)
    {
        if (!_presses.Contains(skill)) _presses.Add(skill);
    }

    /// <summary>Called for each use of a skill. Between two logic frames it waits for the next one to be sent.</summary>
    public void Request() => _request = GameLogic.s_logicFrame + (GameMain.s_gameLogic.IsSimulating ? 0 : 1);

    /// <summary>Called before each logic frame.</summary>
    public void Sample(UIJoystick_Skill?[] skills)
    {
        int busy = GameLogic.s_roles.player?.SkillFramesLeft() ?? 0;
        // Single presses go first, or an attack whose button is held would always get ahead of them.
        for (int i = 0; i < _presses.Count; i++)
        {
            if (!_presses[i].SamplePress(busy)) _presses.RemoveAt(i--);
        }
        int lead = _presses.Count == 0 ? ShortestTrip() : 1;
        foreach (UIJoystick_Skill? skill in skills) skill?.SampleStrike(busy, lead);
    }

    /// <summary>Any earlier, a request might come back before its skill can be used.</summary>
    private int ShortestTrip()
    {
        int shortest = LongestTrip;
        foreach (int trip in _trips) shortest = Math.Min(shortest, trip);
        return shortest;
    }

    /// <summary>Called in each logic frame, with the actions that the server sent for it.</summary>
    public void Receive(List<FightPlayerAction>? players)
    {
        if (!IsWaiting || !HasOwnUse(players)) return;
        int trip = GameLogic.s_logicFrame - _request;
        if (_tripCount == 0) Array.Fill(_trips, trip);
        _trips[_tripCount++ % _trips.Length] = trip;
        _request = -LongestTrip;
    }

    private static bool HasOwnUse(List<FightPlayerAction>? players)
    {
        for (int i = 0; i < players?.Count; i++)
        {
            if (players[i].roleIndex != GameLogic.s_roles.playerId) continue;
            foreach (FightAction action in players[i].actions)
            {
                if (SkillOperationAction.IsUse(action.type)) return true;
            }
        }
        return false;
    }
}
