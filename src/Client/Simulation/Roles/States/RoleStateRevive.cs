namespace Game;

/// <summary>Brings a role back. For a while it can't move, and for another one it neither fights nor can be hit.</summary>
public class RoleStateRevive : WorldObjectStateRevive
{
    private RoleModel model = null!;
    private int frameReviveAnimation;
    private int frameReviveProtect;
    private int frameTick;
    private bool isEndAnimation;
    private bool isEndProtect;

    private static string Shield => GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_03);

    public override void Init(WorldObjectModel model)
    {
        base.Init(model);
        this.model = (RoleModel)model;
        frameReviveAnimation = GameLogic.s_match.matchMeta.revive_animation_frame;
        frameReviveProtect = GameLogic.s_match.matchMeta.revive_protect_frame;
        Reset();
        reviveStart();
    }

    public override void Reset()
    {
        frameTick = 0;
        isEndAnimation = isEndProtect = false;
    }

    protected virtual void reviveStart()
    {
        model.view?.gfx?.PlayGfx(Shield);
        model.owner.Revive();
        model.EnableMove = false;
        model.EnableSkill = false;
        model.EnableUnEffect = true;
    }

    public override void Simulate()
    {
        frameTick++;
        if (!isEndAnimation && frameTick >= frameReviveAnimation)
        {
            isEndAnimation = true;
            model.EnableMove = true;
        }
        if (!isEndProtect && frameTick >= frameReviveProtect)
        {
            isEndProtect = true;
            model.EnableSkill = true;
            model.EnableUnEffect = false;
            model.view?.gfx?.StopGfx(Shield);
        }
        if (isEndAnimation && isEndProtect) reviveEnd();
    }

    protected virtual void reviveEnd() => model.EndRevive();
}
