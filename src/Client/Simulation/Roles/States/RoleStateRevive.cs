namespace Game;

/// <summary>Brings a role back. For a while it can't move, and for another one it neither fights nor can be hit.</summary>
public class RoleStateRevive : WorldObjectStateRevive
{
    private RoleModel _model = null!;
    private int _frameReviveAnimation;
    private int _frameReviveProtect;
    private int _frameTick;
    private bool _isEndAnimation;
    private bool _isEndProtect;

    private static string Shield => GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_03);

    public override void Init(WorldObjectModel model)
    {
        base.Init(model);
        _model = (RoleModel)model;
        _frameReviveAnimation = GameLogic.s_match.matchMeta.revive_animation_frame;
        _frameReviveProtect = GameLogic.s_match.matchMeta.revive_protect_frame;
        Reset();
        reviveStart();
    }

    public override void Reset()
    {
        _frameTick = 0;
        _isEndAnimation = _isEndProtect = false;
    }

    protected void reviveStart()
    {
        _model.view?.gfx?.PlayGfx(Shield);
        _model.owner.Revive();
        _model.EnableMove = false;
        _model.EnableSkill = false;
        _model.EnableUnEffect = true;
    }

    public override void Simulate()
    {
        _frameTick++;
        if (!_isEndAnimation && _frameTick >= _frameReviveAnimation)
        {
            _isEndAnimation = true;
            _model.EnableMove = true;
        }
        if (!_isEndProtect && _frameTick >= _frameReviveProtect)
        {
            _isEndProtect = true;
            _model.EnableSkill = true;
            _model.EnableUnEffect = false;
            _model.view?.gfx?.StopGfx(Shield);
        }
        if (_isEndAnimation && _isEndProtect) reviveEnd();
    }

    protected void reviveEnd() => _model.EndRevive();
}
