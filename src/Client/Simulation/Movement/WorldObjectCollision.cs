namespace Game;

/// <summary>
/// Handles the collisions of a moving object with the map. Runs at the end of <see cref="WorldObjectModel.Simulate"/>, and corrects the
/// next position that the earlier steps have computed.
/// </summary>
public abstract partial class WorldObjectCollision
{
    public readonly WorldObject owner;
    public readonly WorldObjectModel model;
    public readonly WorldObjectView? view;
    public CollisionManager manager = null!;
    public Fix[] fixTable = null!;

    /// <summary>
    /// If true, the object is pushed out of boxes that it overlaps, through their nearest side, even while it stands still.
    /// </summary>
    public bool CheckStrength { get; set; }

    /// <summary>The position that the object would take in this logic frame if there were no obstacles.</summary>
    public FixVec3 wantedCoord;

    public readonly CollisionEnableAction ceAction = new();

    // The handlers for the terrain types. A handler is null if its type of terrain doesn't affect this object.
    public CollisionHighLandAction? chlAction;
    public CollisionWaterAction? cwAction;
    public CollisionBridgeAction? cbAction;
    public CollisionHoleAction? chAction;
    public CollisionDiveAction? dcAction;
    public CollisionClimbAction? ccAction;
    public CollisionVictoryAction? cvAction;
    public CollisionGrassAction? cgAction;

    // Scratch objects that every check overwrites.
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

    /// <summary>
    /// Marks the object as having left its grass patch. Only roles override this, because grass doesn't affect other objects.
    /// </summary>
    public virtual void ClearGrass() { }

    /// <summary>Finds the obstacles that the object would overlap at a position.</summary>
    /// <param name="destroyValue">The object breaks obstacles with a firmness from 1 to this value. All other obstacles stop it.</param>
    /// <param name="isCheckEx">Whether to also find terrain areas. <see cref="CollisionResult.SetIsToCheck"/> selects their types.</param>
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

    /// <summary>Whether the object's next position overlaps an obstacle.</summary>
    public bool HasCurCollides()
    {
        tempPI.Set(model.nextCoord.x, model.nextCoord.z, model.RealRadius);
        return HasCollides(tempPI);
    }

    /// <summary>
    /// Moves the object to (12, 3), which is free on every map. This is the last resort if the object is stuck in obstacles.
    /// </summary>
    public void TransToWaypoint()
    {
        model.SetCoordXZ(fixTable[12], fixTable[3]);
        model.SetNextCoordXZ(fixTable[12], fixTable[3]);
    }
}
