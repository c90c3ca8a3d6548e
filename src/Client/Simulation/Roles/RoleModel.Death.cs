namespace Game;

// Death and respawning.
public partial class RoleModel
{
    private FixVec3 _diePos;

    /// <summary>Logic frames until the role vanishes from its place, or int.MaxValue if that isn't known yet.</summary>
    internal virtual int FramesLeft => GetDeadState() is RoleStateDead dead ? dead.FramesLeft : int.MaxValue;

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
    /// Number of times the role has respawned or been reset. Both end all temporary restrictions, such as being unable to move. A
    /// restriction's timer does nothing if this number has changed since the timer started.
    /// </summary>
    public int ReviveCount { get; private set; }

    public void Revive()
    {
        Renew();
        // Show the star again if the role has kept enough star power.
        SetStarPower(StarPower);
        ai?.brain?.Revive();
        Place(GameLogic.s_match.matchMeta.revive_type);
    }

    /// <summary>
    /// Ends everything that depends on the role's position: its movement, and states such as being in grass. Called before a creature is
    /// moved to another place.
    /// </summary>
    internal void LeavePlace()
    {
        RemoveAllStates();
        RemoveGrassState();
        RemoveVictoryState();
        // A cancelled movement doesn't restore this value.
        TowardType = TowardType.Positive;
        view.Try(static view => view.ResetAnim());
    }

    /// <summary>
    /// Ends everything that the role has started or that affects it. Called when a creature leaves the battle, because nothing would end
    /// later.
    /// </summary>
    internal void LeaveBattle()
    {
        GameLogic.s_actionQuene.CompleteImmediate(owner.id);
        owner.RemoveAllEffectStates();
        LeavePlace();
    }

    /// <summary>Resets the role to its initial state. The caller must set its position.</summary>
    public void BecomeNew()
    {
        LeaveBattle();
        RemoveDeadState();
        recoveryState.Reset();
        ClearHurt();
        Renew();
        SetStarPower(0);
        Life = GameLogic.s_match.matchMeta.life_max;
        view.Try(static view => view.Revive());
    }

    private void Renew()
    {
        ReviveCount++;
        initProperty();
        initStatus();
        initMeta();
        // A dive gives the role this tag, and the dive's EffectSwimState removes it. If the role has died before it got that state, remove the
        // tag here.
        if (!owner.HasEffectState(EffectStateType.EffectSwimState)) owner.RemoveTemporaryTag(GameTag.GetTagName(TagType.Swim));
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
                // A role that died in water would respawn there and could drown, so move it to the nearest shore.
                if (IsWater(_diePos, out int column, out int row)) GameLogic.s_collision.GetNearSidePos(column, row, out x, out z);
                GameLogic.s_collision.GetNearLegalPos(x, z, Lv, out x, out z);
                owner.ChangePos(new(x, 0, z));
                break;
        }
    }

    /// <summary>
    /// If the role is swimming, makes it jump to the nearest shore. Has no effect after a respawn, because roles stop swimming when they die.
    /// </summary>
    public void OutWater()
    {
        if (!HasState(StateType.Water)) return;
        if (!IsWater(coord, out int column, out int row))
        {
            GameUtil.LogError("RoleModel.OutWater: Terrain is not water !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        GameLogic.s_collision.GetNearSidePos(column, row, out Fix x, out Fix z);

        CurveMoveParam leap = MoveParamManager.GetCurveMoveParam(CurveLineType.None, coord, new(x, 0, z), GameConst.logicFramesPerSecond, null);
        leap.animEffectType = AnimationEffectType.Jump;
        leap.top = 1;
        leap.isTop = true;
        leap.isHorizon = true;
        StartCurve(leap);
    }

    private static bool IsWater(FixVec3 at, out int column, out int row)
    {
        column = (at.x / TerrainParam.s_terrainGridFix).toInt();
        row = (at.z / TerrainParam.s_terrainGridFix).toInt();
        return GameMain.s_gameConfig.GetTerrainGrid(column, row) == TerrainParam.s_terrainGridTypeNum;
    }
}
