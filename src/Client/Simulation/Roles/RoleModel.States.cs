using QVEngine.LuaType;

namespace Game;

// What a role can be in, besides ground and forced movement. A transition that changes nothing is refused in silence; all
// others are told on the event bus.
public partial class RoleModel
{
    public readonly RoleStateDead deadState = new();
    public readonly RoleStateRevive reviveState = new();
    public readonly RoleStateRecovery recoveryState = new();
    public readonly WorldObjectStateScale scaleState = new();
    public readonly WorldObjectStateCatch catchState = new();
    public readonly WorldObjectStatePoison poisonState = new();
    public readonly WorldObjectStateFight fightState = new();
    public readonly RoleStateLockTarget lockTargetState = new();
    public readonly WorldObjectStateStar starState = new();

    public override RoleStateDead GetDeadStateRaw() => deadState;
    public override RoleStateRevive GetReviveStateRaw() => reviveState;
    public override RoleStateRecovery GetRecoveryStateRaw() => recoveryState;
    public override WorldObjectStateScale GetScaleStateRaw() => scaleState;
    public override WorldObjectStateCatch GetCatchStateRaw() => catchState;
    public override WorldObjectStatePoison GetPoisonStateRaw() => poisonState;
    public override WorldObjectStateFight GetFightStateRaw() => fightState;
    public override RoleStateLockTarget GetLockTargetStateRaw() => lockTargetState;
    public override WorldObjectStateStar GetStarStateRaw() => starState;

    // The death is carried out before the role counts as dead, and whoever hears of it may hurt the role again.
    private bool _isDying;

    public override void StartDead()
    {
        if (_isDying || HasState(StateType.Dead)) return;
        _isDying = true;
        base.StartDead();
        _isDying = false;
        Post(s_Enable_StartDead, EventMessageType.RoleStartDead);
    }

    public override void EndDead()
    {
        if (!HasState(StateType.Dead)) return;
        base.EndDead();
        Post(s_Enable_EndDead, EventMessageType.RoleEndDead);
    }

    public override void RemoveDeadState()
    {
        base.RemoveDeadState();
        GetDeadStateRaw().Reset();
    }

    public override void StartRevive()
    {
        if (HasState(StateType.Revive)) return;
        base.StartRevive();
        Post(s_Enable_StartRevive, EventMessageType.RoleStartRevive);
    }

    public override void EndRevive()
    {
        if (!HasState(StateType.Revive)) return;
        base.EndRevive();
        Post(s_Enable_EndRevive, EventMessageType.RoleEndRevive);
    }

    public override void RemoveReviveState()
    {
        base.RemoveReviveState();
        reviveState.Reset();
    }

    public override void StartRecovery()
    {
        if (!HasState(StateType.Recovery)) base.StartRecovery();
    }

    public override void StartScale(Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack)
    {
        if (HasState(StateType.Scale)) return;
        base.StartScale(scale, frameScaleTo, frameScaleKeep, frameScaleBack);
        Post(s_Enable_StartScale, EventMessageType.RoleStartScale);
    }

    public override void EndScale()
    {
        if (!HasState(StateType.Scale)) return;
        base.EndScale();
        Post(s_Enable_EndScale, EventMessageType.RoleEndScale);
    }

    public override void RemoveScaleState()
    {
        base.RemoveScaleState();
        scaleState.Reset();
    }

    public override void StartCatch()
    {
        if (HasState(StateType.Catch)) return;
        base.StartCatch();
        Post(s_Enable_StartCatch, EventMessageType.RoleStartCatch);
    }

    public override void EndCatch()
    {
        if (!HasState(StateType.Catch)) return;
        base.EndCatch();
        Post(s_Enable_EndCatch, EventMessageType.RoleEndCatch);
    }

    public override void RemoveCatchState()
    {
        base.RemoveCatchState();
        catchState.Reset();
    }

    /// <summary>The poison comes to roles, so each looks out for it.</summary>
    public override void simulate_State()
    {
        bool isPoisoned = HasState(StateType.Poison);
        base.simulate_State();
        if (!isPoisoned && Alive) poisonState.Simulate();
    }

    public override void StartPoison()
    {
        if (HasState(StateType.Poison)) return;
        base.StartPoison();
        Post(s_Enable_StartPoison, EventMessageType.RoleStartPoison);
    }

    public override void Poisoning(int reduceHp, ObjectDictionary? param)
    {
        if (!HasState(StateType.Poison)) return;
        base.Poisoning(reduceHp, param);
        owner.AddHP(reduceHp, param);
        Post(s_Enable_Poisoning, EventMessageType.RolePoisoning);
    }

    public override void EndPoison()
    {
        if (!HasState(StateType.Poison)) return;
        base.EndPoison();
        Post(s_Enable_EndPoison, EventMessageType.RoleEndPoison);
    }

    public override void RemovePoisonState()
    {
        base.RemovePoisonState();
        poisonState.Reset();
    }

    /// <summary>Each blow given or taken keeps the fight going.</summary>
    public override void EnterFight()
    {
        if (HasState(StateType.Fight))
        {
            fightState.Reset();
            return;
        }
        base.EnterFight();
        Post(s_Enable_EnterFight, EventMessageType.RoleEnterFight);
    }

    public override void ExitFight()
    {
        // A death that has to wait needs to know who struck.
        if (!HasState(StateType.Fight) || (Alive && HasState(StateType.Dead))) return;
        base.ExitFight();
        Post(s_Enable_ExitFight, EventMessageType.RoleExitFight);
    }

    public override void RemoveFightState()
    {
        base.RemoveFightState();
        fightState.Reset();
        ClearHurt();
    }

    public RoleStateLockTarget? GetRoleLockTargetState() => HasState(StateType.LockTarget) ? lockTargetState : null;

    /// <summary>Another target takes the place of the old one.</summary>
    public override void StartLockTarget(WorldObjectModel target)
    {
        if (GetRoleLockTargetState() is { } locked && locked.lockTarget == target) return;
        base.StartLockTarget(target);
        Post(s_Enable_StartLockTarget, EventMessageType.RoleStartLockTarget);
    }

    public override void EndLockTarget()
    {
        if (!HasState(StateType.LockTarget)) return;
        base.EndLockTarget();
        Post(s_Enable_EndLockTarget, EventMessageType.RoleEndLockTarget);
    }

    public override void RemoveLockTargetState()
    {
        base.RemoveLockTargetState();
        lockTargetState.Reset();
        endOwnerLockTargetState();
    }

    /// <summary>Whoever has this role in sight loses it, and so on for those.</summary>
    private void endOwnerLockTargetState()
    {
        RoleManager roles = GameLogic.s_roles;
        for (int i = 0; i < roles.Count(); i++)
        {
            RoleModel other = roles.GetByIndex(i)!.model;
            if (other.GetRoleLockTargetState()?.lockTarget is { } target && target.owner.id == owner.id) other.RemoveLockTargetState();
        }
    }

    public override void StartStar()
    {
        if (HasState(StateType.Star)) return;
        base.StartStar();
        starState.SetStarStateEnable(true, TopStarEndType.None);
    }

    public void EndStar(TopStarEndType endType)
    {
        if (!HasState(StateType.Star)) return;
        base.EndStar();
        starState.SetStarStateEnable(false, endType);
    }
}
