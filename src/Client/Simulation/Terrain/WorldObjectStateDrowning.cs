using QVEngine.LuaType;

namespace Game;

/// <summary>A role that can't swim slows down, and after a while it is dead.</summary>
public class WorldObjectStateDrowning : WorldObjectStateCollision
{
    /// <summary>More than anybody has.</summary>
    private const int Deadly = -9999;

    private static readonly Fix s_fixPerf = Fix.Ratio(2, 10);
    private static readonly ObjectDictionary s_paramDrowning = new() { [EventKey.RoleWaterReduce] = Deadly };

    private RoleModel model = null!;
    private int frameDrown;
    private int frameTick;

    public WorldObjectStateDrowning() => type = StateType.Drowning;

    public override void Reset()
    {
        body = null;
        frameDrown = GameLogic.s_match.matchMeta.drown_frame;
        frameTick = 0;
    }

    public virtual void Init(WorldObjectModel model, CollideConfig_Fix cc)
    {
        Reset();
        body = cc;
        this.model = (RoleModel)model;
        model.Speed = model.meta.speed * s_fixPerf;
    }

    public override void Simulate()
    {
        frameTick++;
        if (frameTick < frameDrown)
        {
            model.view?.ui?.UpdateBar(frameDrown - frameTick, frameDrown, RoleUI.BarType.Drown);
            return;
        }
        model.EndDrowning(body);
        model.owner.AddHP(Deadly, s_paramDrowning);
        model.Speed = model.meta.speed;
    }
}
