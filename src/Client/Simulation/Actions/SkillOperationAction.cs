using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// A player's input on a skill button: start aiming, update the aim, use the skill, or cancel. Its four parameters are the joystick type,
/// the aim's direction, the aim's distance, and how many logic frames the button was held.
/// </summary>
public abstract class SkillOperationAction(ActionType type) : UserAction(type)
{
    internal const int Phases = 4;

    // The action types are ordered by skill slot. Each slot has one type for each phase: start, aim, use and cancel.
    internal readonly int Slot = (type - ActionType.Skill1Start) / Phases;
    private readonly int _phase = (type - ActionType.Skill1Start) % Phases;

    /// <summary>Whether this action updates the aim while the button is held.</summary>
    internal bool IsAim => ActionType.Skill1Start + _phase == ActionType.Skill1Process;

    internal static bool IsUse(ActionType type) => type >= ActionType.Skill1Start && (type - ActionType.Skill1Use) % Phases == 0;

    protected override string? FindFault()
    {
        if (FindMissing(4) is { } fault) return fault;
        LimitDirection(1);
        LimitLength(2);
        return null;
    }

    public override void ProcessAction()
    {
        if (GameLogic.s_roles.Get(roleID) is not { } role) return;
        if (Slot >= role.skills.Length)
        {
            Complain(role, "out of bound");
            return;
        }
        if (role.skills[Slot]?.meta is not { } meta)
        {
            Complain(role, "skill is not exist");
            return;
        }

        data.SetInt(EventKey.RoleID, roleID);
        data.SetInt(EventKey.SkillID, meta.id);
        data.SetInt(EventKey.SkillOpJSType, param[0]);
        data.SetInt(EventKey.SkillDir, param[1]);
        data.SetInt(EventKey.SkillDirLen, param[2]);
        data.SetInt(EventKey.SkillHoldTime, param[3]);
        Post(EventMessageType.Skill_1_Start + Slot * EventMessage.EventsPerSkill + _phase);
        if (IsUse(type)) GameDataCollect.AddSkillTimes(role.id, Slot);
    }

    private void Complain(Role role, string fault)
    {
        if (GameUtil.IsFirstFault(role))
            GameUtil.LogError($"SkillOperationAction.processSkillStartAction: Role id: {role.id}, Role name: {role.name}, Skill index: {Slot} {fault}, [0-4] !",
                GameUtil.CHANNEL_SKILL, true);
    }
}

public sealed class Skill1StartAction() : SkillOperationAction(ActionType.Skill1Start);
public sealed class Skill1ProcessAction() : SkillOperationAction(ActionType.Skill1Process);
public sealed class Skill1UseAction() : SkillOperationAction(ActionType.Skill1Use);
public sealed class Skill1CancelAction() : SkillOperationAction(ActionType.Skill1Cancel);
public sealed class Skill2StartAction() : SkillOperationAction(ActionType.Skill2Start);
public sealed class Skill2ProcessAction() : SkillOperationAction(ActionType.Skill2Process);
public sealed class Skill2UseAction() : SkillOperationAction(ActionType.Skill2Use);
public sealed class Skill2CancelAction() : SkillOperationAction(ActionType.Skill2Cancel);
public sealed class Skill3StartAction() : SkillOperationAction(ActionType.Skill3Start);
public sealed class Skill3ProcessAction() : SkillOperationAction(ActionType.Skill3Process);
public sealed class Skill3UseAction() : SkillOperationAction(ActionType.Skill3Use);
public sealed class Skill3CancelAction() : SkillOperationAction(ActionType.Skill3Cancel);
public sealed class Skill4StartAction() : SkillOperationAction(ActionType.Skill4Start);
public sealed class Skill4ProcessAction() : SkillOperationAction(ActionType.Skill4Process);
public sealed class Skill4UseAction() : SkillOperationAction(ActionType.Skill4Use);
public sealed class Skill4CancelAction() : SkillOperationAction(ActionType.Skill4Cancel);
