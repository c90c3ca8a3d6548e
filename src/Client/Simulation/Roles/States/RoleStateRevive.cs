namespace Game;

/// <summary>A role's respawn. The role can't move until the animation has ended, and can neither attack nor be hit for another time span.</summary>
public class RoleStateRevive : WorldObjectStateRevive
{
    private int _frameReviveAnimation;
    private int _frameReviveProtect;
    private int _frameTick;
    private bool _isEndAnimation;
    private bool _isEndProtect;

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
        // One logic frame after the end, passive skills apply their effects for the new life. They can't reach a role in a hole, nor one
        // whose jump may end there, so wait.
        if (_isEndAnimation && _isEndProtect && !model.HasState(StateType.Hole) && !model.HasState(StateType.Curve)) reviveEnd();
    }

    protected void reviveEnd() => model.EndRevive();
}
