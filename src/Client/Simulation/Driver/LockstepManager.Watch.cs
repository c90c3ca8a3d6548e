using System.Collections.Generic;
using QVEngine;

namespace Game;

// Finds scripts that change a battle between its frames, or in a file that others may lack: their battle would part from that
// of everybody else.
public sealed partial class LockstepManager
{
    private readonly List<int> _parts = [];

    /// <summary>After the last frame, or after the last change that was told.</summary>
    private int _state;

    internal static void WatchScripts() => LuaState.Watcher = new ScriptWatch();

    private void Check(LuaState scripts, string call, int before)
    {
        int state = Look();
        if (state == before || state == _state) return;
        // All friends run the same scripts in a frame, but for these.
        bool isInFrame = Battle.Current.logic.IsSimulating;
        if (isInFrame && !BattleVersion.IsUnseen(scripts.Caller ?? "")) return;
        _state = state;
        string how = isInFrame ? "in a script that friends may lack. Put it beside Battle.lua, or among them"
            : "between two frames. It does so on this machine only, and among friends";
        GameUtil.LogLastingError(scripts.WithWay($"{call} changes the battle {how} the battles would part."), GameUtil.CHANNEL_COMMON);
    }

    private int Look()
    {
        Battle battle = Battle.Current;
        // Before its first frame a script may still set it up.
        return battle.IsLeft || battle.logic.getNextLogicFrame() == 0 ? _state : StateOf(battle);
    }

    /// <summary>The hash, and what differs before it does.</summary>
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

    /// <summary>Battles come and go below it.</summary>
    private sealed class ScriptWatch : ICallWatcher
    {
        public int Before() => Battle.Current.lockstep.Look();

        public void After(LuaState scripts, string call, int before) => Battle.Current.lockstep.Check(scripts, call, before);
    }
}
