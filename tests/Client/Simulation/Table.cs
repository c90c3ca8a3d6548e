using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine.LuaType;

namespace Zorva.Tests;

/// <summary>
/// A minimal battle for testing actions and events. It has roles, but no map. A fake server sends the client's own actions back in the next
/// frame.
/// </summary>
internal sealed class Table
{
    private readonly List<FightPlayerAction> _coming = [];

    public Table(int roles = 2)
    {
        GameMain.s_eventManager.Init();
        // Actions contain directions relative to the camera. The camera of an earlier test may have had another angle.
        CameraUtil.s_CameraAngleConst = 45;
        Battle.Begin();
        GameMain.s_gameConfig = new GameConfig();
        for (int id = 1; id <= roles; id++)
        {
            Role role = GameMain.s_gameRole.newRole();
            (role.id, role.name) = (id, "Role " + id);
            role.config = new RoleItemConfig { roleType = id == 1 ? RoleType.Player : RoleType.Role };
            GameLogic.s_roles.Add(role);
        }
        GameLogic.s_roles.RoleCount = roles;
        Simulation.Init();
        Simulation.send = Take;
    }

    public Role this[int id] => GameLogic.s_roles.Get(id)!;

    public ClientSimulation Simulation => GameLogic.s_lockstep.simulation;

    /// <summary>The actions that this client has sent, as one string per frame with their types and parameters.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>The received events as text, with their data.</summary>
    public List<string> Heard { get; } = [];

    public static FightAction Action(ActionType type, params int[] numbers)
    {
        FightAction action = new() { type = type };
        action.@params.AddRange(numbers);
        return action;
    }

    public void Hear(EventMessageType type) => GameMain.s_eventManager.AddEventListener(type, data => Heard.Add(Tell(type, data)), false);

    public static string Tell(EventMessageType type, ObjectDictionary? data) =>
        $"{type} {string.Join(' ', (data ?? []).Select(pair => $"{pair.Key}={pair.Value}"))}".TrimEnd();

    public void Receive(int role, params FightAction[] actions)
    {
        FightPlayerAction player = new() { roleIndex = role };
        player.actions.AddRange(actions);
        _coming.Add(player);
    }

    public Table Frame(int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            GameLogic.s_logicFrame++;
            List<FightPlayerAction> now = [.. _coming];
            _coming.Clear();
            Simulation.ReceiveLockStepActions(GameLogic.s_logicFrame, now);
            Simulation.Simulate(0, false);
        }
        return this;
    }

    private void Take(LockstepLockStepActionNotify notify)
    {
        Sent.Add(string.Join(", ", notify.actions.Select(a => string.Join(' ', [a.type.ToString(), .. a.@params.Select(p => p.ToString())]))));
        Receive(GameLogic.s_roles.playerId, [.. notify.actions.Select(a => Action(a.type, [.. a.@params]))]);
    }
}

/// <summary>Fake aiming controls for a skill. The test sets the aim, and <see cref="Shown"/> records the calls.</summary>
internal sealed class PretendedOp : RoleOp
{
    public int Direction = -1, Length = -1;
    public readonly List<string> Shown = [];

    public PretendedOp(SkillOpVisibleType visible)
    {
        meta = new OpMeta { typeJoystick = SkillOpJoystickType.Dir, typeVisible = visible };
        uiJoystick = new UIJoystick_Skill { skill_Enable = true, skill_CanUse = true };
    }

    /// <summary>Gives a role a skill in one of its slots, counted from 1.</summary>
    public static PretendedOp For(Role role, int slot, SkillOpVisibleType visible = SkillOpVisibleType.Both)
    {
        PretendedOp op = new(visible);
        role.skills[slot - 1] = new RoleSkill(role, (SkillOpType)(slot - 1)) { meta = new SkillMeta { id = 100 + slot }, op = op };
        return op;
    }

    public override int GetDirAngle() => Direction;
    public override int GetDirLength() => Length;
    public override void BeginOp(bool enable) => Shown.Add("begin " + enable);
    public override void ProcessOp(bool enable, bool end, int holdTime) => Shown.Add(end ? "hide" : "hold " + holdTime);
    public override void EndOp(bool enable) => Shown.Add("end " + enable);
    public override void UpdateSkillStart(int dir, int dirLen, int holdTime) => Shown.Add($"start {dir} {dirLen} {holdTime}");
    public override void UpdateSkillProcess(int dir, int dirLen, int holdTime) => Shown.Add($"process {dir} {dirLen} {holdTime}");
    public override void UpdateSkillCancel(int dir, int dirLen, int holdTime) => Shown.Add($"cancel {dir} {dirLen} {holdTime}");
}
