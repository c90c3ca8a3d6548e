using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Standing in the poison, which hurts again and again. It is asked in every frame, so that it notices when the poison
/// reaches a role.
/// </summary>
public class WorldObjectStatePoison() : WorldObjectState(StateType.Poison)
{
    public Role role => (Role)model.owner;

    /// <summary>Since it last hurt.</summary>
    public int frame;

    /// <summary>Only the mode of the last one standing has it.</summary>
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
        model.Tell(EventMessageType.RolePoisoning);
    }
}
