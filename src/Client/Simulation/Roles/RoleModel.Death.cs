namespace Game;

// How a role dies and comes back.
public partial class RoleModel
{
    private FixVec3 _diePos;

    /// <summary>Those that end with a life. Recovery, grass, victory and the star over its head stay.</summary>
    public override void RemoveAllStates()
    {
        RemoveReviveState();
        RemoveScaleState();
        RemoveCatchState();
        RemovePoisonState();
        RemoveFightState();
        RemoveLockTargetState();
        RemoveDrowningState();
        RemoveStarState();
        RemoveFlyState();
        RemoveShiftState();
        RemoveCurveState();
        RemoveHighLandState();
        RemoveWaterState();
        RemoveDiveState();
        RemoveBridgeState();
        RemoveHoleState();
        RemoveClimbState();
    }

    public void Die(HurtType reason)
    {
        _diePos = coord;
        RemoveAllStates();
        Alive = false;
        ai?.brain?.Die();
        DeadCount++;
        GameDataCollect.AddDeath(owner.id);
    }

    /// <summary>
    /// How often it has come back. Its gates open anew each time, so whoever closed one in an earlier life must not open it
    /// again.
    /// </summary>
    public int ReviveCount { get; private set; }

    public void Revive()
    {
        Renew();
        ai?.brain?.Revive();
        Place(GameLogic.s_match.matchMeta.revive_type);
    }

    /// <summary>Makes it what it was before its first life. Whoever takes it gives it its place.</summary>
    public void BecomeNew()
    {
        RemoveAllStates();
        RemoveDeadState();
        RemoveGrassState();
        RemoveVictoryState();
        recoveryState.Reset();
        owner.RemoveAllEffectStates();
        ClearHurt();
        Renew();
        SetStarPower(0);
        Life = GameLogic.s_match.matchMeta.life_max;
        view?.Revive();
    }

    private void Renew()
    {
        ReviveCount++;
        initProperty();
        initStatus();
        initMeta();
    }

    private void Place(RoleReviveType type)
    {
        switch (type)
        {
            case RoleReviveType.Born:
                owner.ChangePos(BornPos);
                ChangeFacing(BornFacing);
                break;

            case RoleReviveType.Random:
                GameConfig map = GameMain.s_gameConfig;
                int index = MathUtil.Random(0, map.GetRoleGeneraterCount() - 1, RandomType.RoleModel_Revive, WorldObjectType.Role, owner.id);
                if (map.GetRoleGeneraterByIndex(index) is { } place) owner.ChangePos(new(place.x, 0, place.z));
                break;

            default:
                Fix x = _diePos.x, z = _diePos.z;
                // Nobody is brought back only to drown again.
                if (IsWater(_diePos, out int column, out int row)) GameLogic.s_collision.GetNearSidePos(column, row, out x, out z);
                GameLogic.s_collision.GetNearLegalPos(x, z, Lv, out x, out z);
                owner.ChangePos(new(x, 0, z));
                break;
        }
    }
}
