using System;
using QVEngine.LuaType;

namespace Game;

/// <summary>The state of a drowning role. The role is slowed down, and dies after a while.</summary>
public class WorldObjectStateDrowning() : WorldObjectStateCollision(StateType.Drowning)
{
    /// <summary>The HP change of a drowned role. If the role has more HP, it loses all of them.</summary>
    private const int Deadly = -9999;

    private static readonly Fix s_fixPerf = Fix.Ratio(2, 10);
    private static readonly ObjectDictionary s_paramDrowning = new() { [EventKey.RoleWaterReduce] = Deadly };

    private int _frameDrown;
    private int _frameTick;

    public new RoleModel model => (RoleModel)base.model;

    public override void Reset()
    {
        base.Reset();
        _frameDrown = GameLogic.s_match.matchMeta.drown_frame;
        _frameTick = 0;
    }

    public override void Init(CollideConfig_Fix area)
    {
        base.Init(area);
        model.Speed = model.meta.speed * s_fixPerf;
        model.view.Try(static view => view.ui?.ResetBar(RoleUI.BarType.Drown));
    }

    public override void Leave()
    {
        base.Leave();
        model.view?.ui.Try(static ui => ui.HideBar(RoleUI.BarType.Drown));
    }

    public override void Simulate()
    {
        _frameTick++;
        if (_frameTick < _frameDrown)
        {
            model.view?.ui.Try(this, static (ui, state) => ui.UpdateBar(state._frameDrown - state._frameTick, state._frameDrown, RoleUI.BarType.Drown));
            return;
        }
        model.EndDrowning(body);
        model.owner.AddHP(Math.Min(Deadly, -model.Hp), s_paramDrowning);
        model.Speed = model.meta.speed;
    }
}
