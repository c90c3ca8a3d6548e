using System.Collections.Generic;
using QVEngine;

namespace Game;

// Detects script calls that would desync this client, by comparing the battle's state before and after each call. Scripts may only change
// the battle during a logic frame, and only if all players have the same version of the script.
public sealed partial class LockstepManager
{
    private readonly List<int> _parts = [];

    /// <summary>
    /// The last known hash of the battle's state. Updated after each logic frame, and when a change by a script is reported, so that no
    /// change is reported twice.
    /// </summary>
    private int _state;

    internal static void WatchScripts() => LuaState.Watcher = new ScriptWatch();

    private void Check(LuaState scripts, string call, int before)
    {
        int state = Look();
        if (state == before || state == _state) return;
        // During a logic frame, a script may change the battle if all clients have the same version of the script. IsUnseen returns true
        // for scripts whose versions may differ.
        bool isInFrame = Battle.Current.logic.IsSimulating;
        if (isInFrame && !BattleVersion.IsUnseen(scripts.Caller ?? "")) return;
        _state = state;
        string how = isInFrame ? "in a script that other players may not have, which would desync the clients. Move the script next to Battle.lua"
            : "between two logic frames, which would desync the clients. Do this in an event listener or in \"SimulateFinish\"";
        GameUtil.LogLastingError(scripts.WithStackTrace($"{call} changes the battle {how}."), GameUtil.CHANNEL_COMMON);
    }

    private int Look()
    {
        Battle battle = Battle.Current;
        // Before the first logic frame and after the end of the battle, scripts may change anything. Return the old hash then, so that
        // Check finds no change.
        return battle.IsLeft || battle.logic.getNextLogicFrame() == 0 ? _state : StateOf(battle);
    }

    /// <summary>
    /// Returns a hash of the battle's state. It covers everything in the hash that clients compare, and also the most recent random number,
    /// and the HP, energy and number of components of each player and bot.
    /// </summary>
    private int StateOf(Battle battle)
    {
        _parts.Clear();
        int state = GetHash(_parts) * 31 + battle.random.Last;
        for (int i = 0; i < battle.roles.RoleCount; i++)
        {
            Role role = battle.roles.GetByIndex(i)!;
            state = ((state * 31 + role.model.Hp) * 31 + role.model.Energy) * 31 + role.Components.Count;
        }
        return state;
    }

    /// <summary>
    /// Finds script accesses to .NET members that change the battle's state, by comparing the state before and after each access.
    /// </summary>
    private sealed class ScriptWatch : ICallWatcher
    {
        public int Before() => Battle.Current.lockstep.Look();

        public void After(LuaState scripts, string call, int before) => Battle.Current.lockstep.Check(scripts, call, before);
    }
}
