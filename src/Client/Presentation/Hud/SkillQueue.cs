using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// Asks the server to start the local player's skills, one at a time. A skill only starts when the server sends the request back in a logic
/// frame. Until then, the client doesn't know when the next skill can start, so it holds back further requests.
/// </summary>
internal sealed class SkillQueue
{
    /// <summary>Timeout in logic frames after which a request is regarded as lost, for example because the connection broke.</summary>
    private const int RequestTimeout = 15;

    /// <summary>Buttons that were pressed before their skills could be used, in the order in which they were pressed.</summary>
    private readonly List<UIJoystick_Skill> _presses = [];

    /// <summary>Round-trip times of the last few requests, in logic frames.</summary>
    private readonly int[] _trips = [1, 1, 1, 1];

    private int _tripCount, _request = -RequestTimeout;

    /// <summary>True after a request has been sent, until a logic frame contains it or it times out.</summary>
    public bool IsWaiting => GameLogic.s_logicFrame - _request < RequestTimeout;

    public void Add(UIJoystick_Skill skill)
    {
        if (!_presses.Contains(skill)) _presses.Add(skill);
    }

    /// <summary>
    /// Called when a skill is requested. Stores the logic frame in which the request is sent: the current one, or the next one if no logic
    /// frame is running.
    /// </summary>
    public void Request() => _request = GameLogic.s_logicFrame + (GameMain.s_gameLogic.IsSimulating ? 0 : 1);

    /// <summary>
    /// Called in each logic frame. Requests a skill whose button was pressed or whose key is held, once it is ready or almost ready. Queued
    /// presses take priority over held keys.
    /// </summary>
    public void Sample(UIJoystick_Skill?[] skills)
    {
        int busy = GameLogic.s_roles.player?.SkillFramesLeft() ?? 0;
        // Handle queued presses first. Otherwise, an attack that repeats while its key is held would always be requested before them.
        for (int i = 0; i < _presses.Count; i++)
        {
            if (!_presses[i].SamplePress(busy)) _presses.RemoveAt(i--);
        }
        int lead = _presses.Count == 0 ? ShortestTrip() : 1;
        foreach (UIJoystick_Skill? skill in skills) skill?.SampleStrike(busy, lead);
    }

    /// <summary>
    /// Returns the shortest recent round-trip time to the server, in logic frames. A skill can be requested this long before it is ready.
    /// </summary>
    private int ShortestTrip() => _trips.Min();

    /// <summary>
    /// Called in each logic frame with the actions received from the server. If the pending request is among them, stores its round-trip
    /// time.
    /// </summary>
    public void Receive(List<FightPlayerAction>? players)
    {
        if (!IsWaiting || !HasOwnUse(players)) return;
        int trip = GameLogic.s_logicFrame - _request;
        if (_tripCount == 0) Array.Fill(_trips, trip);
        _trips[_tripCount++ % _trips.Length] = trip;
        _request = -RequestTimeout;
    }

    /// <summary>Called after a reconnection. Drops all queued presses and the pending request, because they may be outdated.</summary>
    public void Clear()
    {
        foreach (UIJoystick_Skill skill in _presses) skill.Forget();
        _presses.Clear();
        _request = -RequestTimeout;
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
