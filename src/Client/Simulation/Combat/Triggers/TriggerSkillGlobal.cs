namespace Game;

/// <summary>The trigger of global skills. They aren't implemented, so it does nothing.</summary>
public sealed class TriggerSkillGlobal(SkillGlobalMeta row, int eventID) : Trigger(row, eventID)
{
    public override bool Execute() => true;
}
