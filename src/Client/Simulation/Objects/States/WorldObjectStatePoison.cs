using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Active while a role is in the poison zone, where it takes damage periodically. <see cref="Simulate"/> also runs while the state is
/// inactive, and activates it when the poison zone reaches the role.
/// </summary>
public class WorldObjectStatePoison() : WorldObjectState(StateType.Poison)
{
    public Role role => (Role)model.owner;

    /// <summary>Logic frames since the role entered the poison zone or last took damage from it.</summary>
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
