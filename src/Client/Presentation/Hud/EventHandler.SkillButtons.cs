using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

// Converts input on the skill buttons to action requests.
public static partial class EventHandler
{
    /// <summary>For each skill slot, the logic frame in which its button was pressed.</summary>
    public static int[] s_SkillStartFrames => Battle.Current.pressedFrames;

    /// <summary>
    /// For each skill slot, how long the button had been held when the aim was last updated, in logic frames. -1 means that the aim hasn't
    /// been updated yet.
    /// </summary>
    public static int[] s_SkillHoldFrames => Battle.Current.heldFrames;

    // The parameters of the action that the local player requests. They aren't stored in the role's message contexts, because those must be
    // identical on all clients.
    private static readonly ObjectDictionary s_request = new();

    private static void AddSkillButtons()
    {
        for (int i = 0; i < SkillSlots; i++)
        {
            int slot = i;
            Set(OfSlot(slot, EventMessageType.Skill_1_OpStart), _ => StartOp(slot));
            Set(OfSlot(slot, EventMessageType.Skill_1_OpInProgress), _ => ContinueOp(slot));
            Set(OfSlot(slot, EventMessageType.Skill_1_OpEnd), _ => EndOp(slot));
        }
    }

    private static void StartOp(int slot)
    {
        if (PlayersOp(slot) is not { } op) return;
        s_SkillStartFrames[slot] = GameLogic.s_logicFrame - op.uiJoystick.HeldBefore;
        s_SkillHoldFrames[slot] = -1;
        if (slot < GameDataCollect.skill_joystick.Length) GameDataCollect.skill_joystick[slot]++;

        bool canUse = op.uiJoystick.skill_Enable && op.uiJoystick.skill_CanUse;
        op.BeginOp(canUse);
        if (canUse && IsSeen(op)) Request(ActionType.Skill1Start, slot, op, 0);

        Role player = GameLogic.s_roles.player!;
        EventLog.Write(OfSlot(slot, EventMessageType.Skill_1_OpStart), player.id, player.name,
            $", Enable: {op.uiJoystick.skill_Enable}, Can use: {op.uiJoystick.skill_CanUse}");
    }

    private static void ContinueOp(int slot)
    {
        if (PlayersOp(slot) is not { } op) return;
        Role player = GameLogic.s_roles.player!;
        int holdTime = GameLogic.s_logicFrame - s_SkillStartFrames[slot];
        if (!op.uiJoystick.skill_Enable || player.model.HasState(StateType.Curve)) op.ProcessOp(false, true, holdTime);
        else
        {
            bool canUse = op.uiJoystick.skill_CanUse;
            op.ProcessOp(canUse, false, holdTime);
            // This method is called in every rendered frame, but the aim only needs to be sent once per logic frame.
            if (canUse && s_SkillHoldFrames[slot] != holdTime)
            {
                s_SkillHoldFrames[slot] = holdTime;
                if (IsSeen(op)) Request(ActionType.Skill1Process, slot, op, holdTime);
            }
        }
        EventLog.Write(OfSlot(slot, EventMessageType.Skill_1_OpInProgress), player.id, player.name,
            $", Enable: {op.uiJoystick.skill_Enable}, Can use: {op.uiJoystick.skill_CanUse}, HoldTime: {holdTime}");
    }

    private static void EndOp(int slot)
    {
        if (PlayersOp(slot) is not { } op) return;
        int holdTime = GameLogic.s_logicFrame - s_SkillStartFrames[slot];
        bool canUse = op.uiJoystick.skill_Enable && op.uiJoystick.skill_CanUse;
        op.EndOp(canUse);
        if (IsSeen(op)) Request(ActionType.Skill1Cancel, slot, op, holdTime);
        if (canUse) Request(ActionType.Skill1Use, slot, op, holdTime);

        Role player = GameLogic.s_roles.player!;
        EventLog.Write(OfSlot(slot, EventMessageType.Skill_1_OpEnd), player.id, player.name,
            $", Enable: {op.uiJoystick.skill_Enable}, Can use: {op.uiJoystick.skill_CanUse}, HoldTime: {holdTime}, OpJSType: {op.meta.typeJoystick}, Dir: {op.GetDirAngle()}, DirLen: {op.GetDirLength()}");
    }

    private static RoleOp? PlayersOp(int slot) => GameLogic.s_roles.player?.skills[slot]?.op;

    /// <summary>
    /// Returns whether other players can see the aiming indicator. If they can't, the aim is only sent when the skill is used.
    /// </summary>
    private static bool IsSeen(RoleOp op) => op.meta.typeVisible != SkillOpVisibleType.Self;

    /// <param name="first">The action type for the first skill slot. The action types for the other slots are calculated from it.</param>
    private static void Request(ActionType first, int slot, RoleOp op, int holdTime)
    {
        s_request.SetInt(EventKey.ActionType, (int)first + slot * SkillOperationAction.Phases);
        s_request.SetEnum(EventKey.SkillOpJSType, op.meta.typeJoystick);
        s_request.SetInt(EventKey.SkillDir, op.GetDirAngle());
        s_request.SetInt(EventKey.SkillDirLen, op.GetDirLength());
        s_request.SetInt(EventKey.SkillHoldTime, holdTime);
        ActionCreateHandler(s_request);
    }
}

public sealed partial class Battle
{
    // For each skill slot: the logic frame in which its button was pressed, and the number of logic frames for which the button had been
    // held when the aim was last updated.
    internal readonly int[] pressedFrames = new int[5], heldFrames = new int[5];
}
