namespace Game;

/// <summary>
/// Standing in the poison, which hurts again and again. It is asked in every frame, so that it notices when the poison
/// reaches a role.
/// </summary>
public class WorldObjectStatePoison : WorldObjectState
{
    public Role role = null!;

    /// <summary>Since it last hurt.</summary>
    public int frame;

    public WorldObjectStatePoison() => type = StateType.Poison;

    /// <summary>Only the mode of the last one standing has it.</summary>
    public static PoisonManager? s_PoisonManager => GameLogic.s_match.GetPoisionManager();

    private bool isExe => GameLogic.s_match.modeMeta is JediModeMeta mode && frame >= mode.poison_damage_frame;

    public override void Reset() => frame = 0;
    public override void Init() => Reset();

    public override void Simulate()
    {
        if (s_PoisonManager is not { } poison) return;
        if (!poison.CheckPoison(role.model.coord))
        {
            frame = 0;
            role.model.EndPoison();
            return;
        }
        role.model.StartPoison();
        frame++;
        if (!isExe) return;
        frame = 0;
        role.model.Poisoning(poison.reduceHp, poison.poisonParam);
    }
}
