namespace Game;

// The states that a role can be in.
public partial class RoleModel
{
    public readonly RoleStateDead deadState;
    public readonly RoleStateRevive reviveState = new();
    public readonly RoleStateRecovery recoveryState = new();
    public readonly WorldObjectStateScale scaleState = new();
    public readonly WorldObjectStateCatch catchState = new();
    public readonly WorldObjectStatePoison poisonState = new();
    public readonly WorldObjectStateFight fightState = new();
    public readonly RoleStateLockTarget lockTargetState = new();
    public readonly WorldObjectStateDrowning drowningState = new();
    public readonly WorldObjectStateStar starState = new();
    public readonly WorldObjectStateFly flyState = new();
    public readonly RoleStateShift shiftState = new();
    public readonly RoleStateCurve curveState = new();
    public readonly RoleStateHighLand highLandState = new();
    public readonly WorldObjectStateWater waterState = new();
    public readonly WorldObjectStateDive diveState = new();
    public readonly WorldObjectStateBridge bridgeState = new();
    public readonly RoleStateHole holeState = new();
    public readonly WorldObjectStateGrass grassState = new();
    public readonly WorldObjectStateClimb climbState = new();
    public readonly WorldObjectStateVictory victoryState = new();

    public RoleModel() : this(new()) { }

    /// <param name="death">Handles the role's death. Creatures have their own implementations.</param>
    protected RoleModel(RoleStateDead death)
    {
        deadState = death;
        Have(deadState, reviveState, recoveryState, scaleState, catchState, poisonState, fightState, lockTargetState, drowningState, starState,
            flyState, shiftState, curveState, highLandState, waterState, diveState, bridgeState, holeState, grassState, climbState, victoryState);
    }

    /// <summary>
    /// Simulates the active states. While the role is alive, also simulates the poison state even if it isn't active, because this state
    /// itself checks whether the poison has reached the role.
    /// </summary>
    public override void simulate_State()
    {
        bool isPoisoned = HasState(StateType.Poison);
        base.simulate_State();
        if (!isPoisoned && Alive) poisonState.Simulate();
    }

    public RoleStateLockTarget? GetRoleLockTargetState() => HasState(StateType.LockTarget) ? lockTargetState : null;

    public void EndStar(TopStarEndType endType)
    {
        bool wasShown = HasState(StateType.Star);
        EndStar();
        starState.SetStarStateEnable(false, wasShown ? endType : TopStarEndType.None);
    }
}
