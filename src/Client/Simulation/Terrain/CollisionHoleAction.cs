namespace Game;

/// <summary>Lets roles use holes. A role that reaches a hole jumps in and travels underground to another one.</summary>
public class CollisionHoleAction : CollisionAction
{
    private readonly AfterAction _afterEnterHole;
    private readonly AfterAction _cbAfterEnterHole;
    private bool _isLogged;

    /// <summary>Whether the map has any holes.</summary>
    public bool bNeedCheckHole;

    /// <summary>The position of the entrance, where the role jumps in.</summary>
    private FixVec3 _aimPos;
    /// <summary>The hole that the role enters.</summary>
    private Hole? _curHole;
    /// <summary>The hole where the role will come out.</summary>
    private Hole? _aimHole;

    public CollisionHoleAction()
    {
        _afterEnterHole = afterEnterHole;
        _cbAfterEnterHole = cb_afterEnterHole;
    }

    /// <returns>True if the role jumps into a hole.</returns>
    public bool CheckEnterHole()
    {
        if (model.GetHoleState() != null || checkHole() is not { } inHole || checkOutHole(inHole) is not { } outHole) return false;
        FixVec3 mouth = inHole.model.coord;
        _aimPos = new(mouth.x, LogicConst.g_holeHeight, mouth.z);
        _curHole = inHole;
        _aimHole = outHole;
        beginEnterHole(model.nextCoord, _aimPos);
        return true;
    }

    public Hole? checkHole()
    {
        FixVec3 next = model.nextCoord;
        foreach (Hole hole in GameLogic.s_holes.All())
        {
            if (hole.info.IsValid() && hole.info.IsCollision(next.x, next.z)) return hole;
        }
        return null;
    }

    /// <summary>Returns a random hole other than the entrance, or null if there is none.</summary>
    public Hole? checkOutHole(Hole inHole)
    {
        HoleManager holes = GameLogic.s_holes;
        int n = holes.Count();
        if (n < 2)
        {
            // Log this only once: a role may stand on the hole for a long time.
            if (!_isLogged) GameUtil.LogError("CollisionHoleAction.checkOutHole: Hole count can not <= 1 !", GameUtil.CHANNEL_COMMON, true);
            _isLogged = true;
            return null;
        }
        // Choose any hole except the entrance, with equal probability: draw from all holes but the last, and take the last one if the
        // entrance was drawn.
        int drawn = MathUtil.Random(0, n - 2, RandomType.Collision_HoleAction_CheckOutHole, owner.Type, owner.id);
        Hole? hole = holes.GetByIndex(drawn);
        return hole != inHole ? hole : holes.GetByIndex(n - 1);
    }

    public void beginEnterHole(FixVec3 srcPos, FixVec3 aimPos)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Cave, srcPos, aimPos, 8, _afterEnterHole);
        param.animEffectType = AnimationEffectType.Jump;
        param.isFacedown = true;
        param.isIgnoreResetRotation = true;
        if (model.StartCurve(param)) collision.ClearGrass();
    }

    /// <summary>Drops the role to the bottom of the hole.</summary>
    public void afterEnterHole()
    {
        FixVec3 bottom = new(_aimPos.x, -model.meta.height * LogicConst.g_holeBiliY, _aimPos.z);
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.None, _aimPos, bottom, 4, _cbAfterEnterHole);
        param.isHoleDown = true;
        param.isFacedown = true;
        model.StartCurve(param);
    }

    public void cb_afterEnterHole()
    {
        if (_curHole != null && _aimHole != null) model.EnterHole(_curHole, _aimHole);
        _curHole = _aimHole = null;
    }
}
