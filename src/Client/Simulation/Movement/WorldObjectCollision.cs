namespace Game;

/// <summary>
/// What a moving object does about what stands in its way. It runs last in the object's frame: by then everything else
/// has said where the object wants to be, and this corrects it.
/// </summary>
public abstract partial class WorldObjectCollision
{
    public readonly WorldObject owner;
    public readonly WorldObjectModel model;
    public readonly WorldObjectView? view;
    public CollisionManager manager = null!;
    public Fix[] fixTable = null!;

    /// <summary>For this frame an object inside an obstacle leaves it on the nearest side, and it looks even when it stands still.</summary>
    public bool CheckStrength { get; set; }

    /// <summary>Where it wanted to be in this frame, before anything stood in its way.</summary>
    public FixVec3 wantedCoord;

    public readonly CollisionEnableAction ceAction = new();

    // What the object does about each kind of ground; a kind that it doesn't care for has none.
    public CollisionHighLandAction? chlAction;
    public CollisionWaterAction? cwAction;
    public CollisionBridgeAction? cbAction;
    public CollisionHoleAction? chAction;
    public CollisionDiveAction? dcAction;
    public CollisionClimbAction? ccAction;
    public CollisionVictoryAction? cvAction;
    public CollisionGrassAction? cgAction;

    // Each question writes them anew.
    public readonly PosInfo tempPI = new();
    public readonly CollisionResult tempColResult = new();
    public readonly CollisionLine tempLine = new();
    public readonly LineInfo tempLI = new();

    protected WorldObjectCollision(WorldObjectModel model)
    {
        this.model = model;
        owner = model.owner;
        view = model.view;
    }

    public void Destroy() { }

    public virtual void Init()
    {
        manager = GameLogic.s_collision;
        fixTable = LogicConst.g_fixTable;
        ceAction.Init(model);
        initHighLandCollision();
        initWaterCollision();
        initBridgeCollision();
        initHoleCollision();
        initDiveCollision();
        initClimbCollision();
        initVictoryCollision();
        initGrassCollision();
    }

    public virtual void initHighLandCollision() { }
    public virtual void initWaterCollision() { }
    public virtual void initBridgeCollision() { }
    public virtual void initHoleCollision() { }
    public virtual void initDiveCollision() { }
    public virtual void initClimbCollision() { }
    public virtual void initVictoryCollision() { }
    public virtual void initGrassCollision() { }

    public void Simulate() => checkCollision();

    public abstract void checkCollision();

    /// <summary>Leaves the grass it is in.</summary>
    public virtual void ClearGrass() { }

    /// <summary>Asks what the circle touches.</summary>
    /// <param name="isCheckEx">Also which ground of the kinds that the result is set to look for.</param>
    public void CheckCollides(PosInfo posInfo, int destroyValue, CollisionResult colResult, bool isCheckEx)
    {
        if (manager.GetGridCell(posInfo) is not { } cell) return;
        colResult.CheckCollides(posInfo, cell, destroyValue);
        if (isCheckEx) colResult.CheckCollidesEx(posInfo, cell);
    }

    public bool HasCollides(PosInfo posInfo)
    {
        if (manager.GetAllCols(posInfo) is not { } cols) return false;
        foreach (CollideConfig_Fix col in cols)
        {
            if (manager.CheckColCfg(posInfo, col)) return true;
        }
        return false;
    }

    /// <summary>Whether it would stand in an obstacle in the next frame.</summary>
    public bool HasCurCollides()
    {
        tempPI.Set(model.nextCoord.x, model.nextCoord.z, model.RealRadius);
        return HasCollides(tempPI);
    }

    /// <summary>Out of everything, to a place that is free on every map.</summary>
    public void TransToWaypoint()
    {
        model.SetCoordXZ(fixTable[12], fixTable[3]);
        model.SetNextCoordXZ(fixTable[12], fixTable[3]);
    }
}
