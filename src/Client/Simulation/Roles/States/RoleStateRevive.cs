namespace Game;

/// <summary>
/// A role's respawn. Two independent periods start at the same time: during the respawn animation, the role can't move; while it is
/// protected, it can't use skills or be hit.
/// </summary>
public class RoleStateRevive : WorldObjectStateRevive
{
    private int _frameReviveAnimation;
    private int _frameReviveProtect;
    private int _frameTick;
    private bool _isEndAnimation;
    private bool _isEndProtect;

    /// <summary>Logic frames until the role can use skills again.</summary>
    internal int ProtectedFrames => _frameReviveProtect - _frameTick;

    private static string Shield => GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_03);

    public new RoleModel model => (RoleModel)base.model;

    public override void Init()
    {
        base.Init();
        _frameReviveAnimation = GameLogic.s_match.matchMeta.revive_animation_frame;
        _frameReviveProtect = GameLogic.s_match.matchMeta.revive_protect_frame;
        reviveStart();
    }

    public override void Reset()
    {
        _frameTick = 0;
        _isEndAnimation = _isEndProtect = false;
    }

    protected void reviveStart()
    {
        model.view.Try(static view => view.gfx?.PlayGfx(Shield));
        model.owner.Revive();
        model.Hold(true, Gate.Move, Gate.Skill, Gate.UnEffect);
    }

    public override void Simulate()
    {
        _frameTick++;
        if (!_isEndAnimation && _frameTick >= _frameReviveAnimation)
        {
            _isEndAnimation = true;
            model.Hold(false, Gate.Move);
        }
        if (!_isEndProtect && _frameTick >= _frameReviveProtect)
        {
            _isEndProtect = true;
            model.Hold(false, Gate.Skill, Gate.UnEffect);
            model.view.Try(static view => view.gfx?.StopGfx(Shield));
        }
        // When this state ends, passive skills apply their effects again. This doesn't work in a hole, so wait until the role has left it.
        // Also wait for the end of a jump, which may lead into a hole.
        if (_isEndAnimation && _isEndProtect && !model.HasState(StateType.Hole) && !model.HasState(StateType.Curve)) reviveEnd();
    }

    protected void reviveEnd() => model.EndRevive();
}
