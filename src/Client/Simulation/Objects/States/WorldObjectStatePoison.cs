using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Regularly damages a role in the poison zone. <see cref="Simulate"/> also runs outside the zone, to notice when the role enters it.
/// </summary>
public class WorldObjectStatePoison() : WorldObjectState(StateType.Poison)
{
    public Role role => (Role)model.owner;

    /// <summary>Logic frames since the role entered the poison zone. Restarts at 0 whenever the poison damages the role.</summary>
    public int frame;

    /// <summary>The poison zone of a "Last one standing" battle. Null in other game modes, which have no poison.</summary>
    public static PoisonManager? s_PoisonManager => GameLogic.s_match.GetPoisionManager();

    private bool isExe => GameLogic.s_match.modeMeta is JediModeMeta mode && frame >= mode.poison_damage_frame;

    public override void Reset() => frame = 0;

    public override void Simulate()
    {
        if (s_PoisonManager is not { } poison) return;
        if (!poison.CheckPoison(model.coord))
        {
            frame = 0;
            model.EndPoison();
            return;
        }
        model.StartPoison();
        frame++;
        if (!isExe) return;
        frame = 0;
        model.Poisoning(poison.reduceHp, poison.poisonParam);
    }

    public void Hurt(int reduceHp, ObjectDictionary? param)
    {
        role.AddHP(reduceHp, param);
        model.SendEvent(EventMessageType.RolePoisoning);
    }
}
