using QVEngine.LuaType;

namespace Game;

/// <summary>A role that can't swim slows down, and after a while it is dead.</summary>
public class WorldObjectStateDrowning : WorldObjectStateCollision
{
    /// <summary>More than anybody has.</summary>
    private const int Deadly = -9999;

    private static readonly Fix s_fixPerf = Fix.Ratio(2, 10);
    private static readonly ObjectDictionary s_paramDrowning = new() { [EventKey.RoleWaterReduce] = Deadly };

    private RoleModel _model = null!;
    private int _frameDrown;
    private int _frameTick;

    public WorldObjectStateDrowning() => type = StateType.Drowning;

    public override void Reset()
    {
        body = null;
        _frameDrown = GameLogic.s_match.matchMeta.drown_frame;
        _frameTick = 0;
    }

    public void Init(WorldObjectModel model, CollideConfig_Fix cc)
    {
        Reset();
        body = cc;
        _model = (RoleModel)model;
        _model.Speed = _model.meta.speed * s_fixPerf;
    }

    public override void Simulate()
    {
        _frameTick++;
        if (_frameTick < _frameDrown)
        {
            _model.view?.ui?.UpdateBar(_frameDrown - _frameTick, _frameDrown, RoleUI.BarType.Drown);
            return;
        }
        _model.EndDrowning(body);
        _model.owner.AddHP(Deadly, s_paramDrowning);
        _model.Speed = _model.meta.speed;
    }
}
