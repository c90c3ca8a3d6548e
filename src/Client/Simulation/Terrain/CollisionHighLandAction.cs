namespace Game;

/// <summary>Lets roles climb obstacles. A role that keeps pushing against a climbable obstacle jumps onto it.</summary>
public sealed class CollisionHighLandAction : CollisionAction
{
    private readonly AfterAction _cbEnterHighLand;

    public new Role owner => (Role)base.owner;
    public new RoleModel model => (RoleModel)base.model;
    public new RoleView? view => (RoleView?)base.view;
    public new RoleCollision collision => (RoleCollision)base.collision;

    /// <summary>Whether the map has high land, such as obstacles that can be climbed.</summary>
    public bool bNeedCheckHighLand;

    /// <summary>Whether the match lets roles climb obstacles by pushing against them.</summary>
    public bool bDirectUpHighLand;

    private CollideConfig_Fix? _callbackCol;
    public readonly CollisionHighLandCache cache = new();

    public CollisionHighLandAction() => _cbEnterHighLand = cb_enterHighLand;

    public override void Init(WorldObjectCollision _collision)
    {
        base.Init(_collision);
        cache.view = view;
    }

    /// <returns>True if the role has pushed against the obstacle for long enough, and now jumps onto it.</returns>
    public bool CheckEnterHighLand(CollideConfig_Fix? col)
    {
        if (model.GetHighLandState() != null) return false;
        return col?.cc.gridAreaType switch
        {
            AreaShapeType.Rect => CheckRect(col),
            AreaShapeType.Sphere => CheckCircle(col),
            _ => false,
        };
    }

    // Makes the role jump onto a rectangular obstacle when it has pushed against one of its sides for long enough. Corners don't count.
    // Uses wantedCoord, because the collision check has already moved nextCoord away from the obstacle.
    private bool CheckRect(CollideConfig_Fix col)
    {
        Fix r = model.RealRadius;
        if (manager.GetRectPoint(col, r, model.coord, collision.wantedCoord, out int dir, false) is not { } p) return false;
        bool isOnSideZ = col.x - col.w <= p.x && p.x <= col.x + col.w;
        if (!isOnSideZ && (p.z < col.z - col.h || p.z > col.z + col.h)) return false;
        if (!cache.CheckCollide(col, GameLogic.s_logicFrame)) return false;

        FixVec3 aim = isOnSideZ
            ? new(p.x, col.f_heightClimb, dir == 3 ? col.z - col.h + r / 2 : col.z + col.h - r / 2)
            : new(dir == 1 ? col.x - col.w + r / 2 : col.x + col.w - r / 2, col.f_heightClimb, p.z);
        enterHighLand(model.coord, aim, col);
        return true;
    }

    private bool CheckCircle(CollideConfig_Fix col)
    {
        Fix r = model.RealRadius;
        FixVec3 next = collision.wantedCoord;
        if (manager.GetCirclePoint(col, col.r + r, model.coord, next) is not { } p) return false;
        Fix cx = col.x - p.x, cz = col.z - p.z;
        Fix nx = next.x - p.x, nz = next.z - p.z;
        Fix lengthC = FixMath.Sqrt(cx * cx + cz * cz), lengthN = FixMath.Sqrt(nx * nx + nz * nz);
        if (lengthC == 0 || lengthN == 0 || !cache.CheckCollide(col, GameLogic.s_logicFrame)) return false;

        Fix inward = r * 3 / 2;
        enterHighLand(model.coord, new(p.x + cx / lengthC * inward, col.f_heightClimb, p.z + cz / lengthC * inward), col);
        return true;
    }

    public void enterHighLand(FixVec3 srcPos, FixVec3 aimPos, CollideConfig_Fix col)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Bloom, srcPos, aimPos, 10, _cbEnterHighLand);
        param.animEffectType = AnimationEffectType.Jump;
        param.isFog = true;
        if (!model.StartCurve(param)) return;
        _callbackCol = col;
        collision.ClearGrass();
    }

    public void cb_enterHighLand()
    {
        if (_callbackCol is { } col) model.EnterHighLand(col);
        _callbackCol = null;
    }

    /// <summary>
    /// Counts the logic frames in which a role pushes against the same obstacle. A progress bar shows how soon the role will jump onto it.
    /// </summary>
    public sealed class CollisionHighLandCache
    {
        public RoleView? view;
        public CollideConfig_Fix? col;
        public int col_times;

        /// <summary>The most recent logic frame in which the role pushed against the obstacle.</summary>
        public int frame;

        public void Clear()
        {
            col = null;
            col_times = 0;
            frame = 0;
            clearBar();
        }

        public void clearBar() => view?.ui.Try(static ui => ui.HideBar(RoleUI.BarType.Tree));

        /// <summary>Resets the counter if the role didn't push against the obstacle in the previous logic frame.</summary>
        public void CheckValid(int f)
        {
            if (col != null && f - frame > 1) Clear();
        }

        /// <returns>True if the role has pushed against the obstacle for long enough to jump onto it.</returns>
        public bool CheckCollide(CollideConfig_Fix cc, int f)
        {
            if (cc != col) Clear();
            col = cc;
            col_times++;
            frame = f;
            int needed = GameLogic.s_match.matchMeta.climb_frame;
            view?.ui.Try((col_times, needed), static (ui, pushed) => ShowBar(ui, pushed.col_times, pushed.needed));
            if (needed >= col_times) return false;
            clearBar();
            return true;
        }

        private static void ShowBar(RoleUI ui, int frames, int needed)
        {
            if (frames <= 1) ui.ResetBar(RoleUI.BarType.Tree);
            ui.UpdateBar(frames, needed, RoleUI.BarType.Tree);
        }
    }
}
