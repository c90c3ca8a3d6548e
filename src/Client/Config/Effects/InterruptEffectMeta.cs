/*
 * Configures what an interruption can stop: the skill action, the animation and the shift effect.
 * A row has to switch off each one it should spare.
 */
namespace Game;

public sealed class InterruptEffectMeta : EffectMeta
{
    public bool canStopSkillAction;
    public bool canStopAnimation;
    public bool canStopShiftEffect;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        canStopSkillAction = row.Bool("canStopSkillAction", true);
        canStopAnimation = row.Bool("canStopAnimation", true);
        canStopShiftEffect = row.Bool("canStopShiftEffect", true);
    }
}
