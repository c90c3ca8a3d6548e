namespace Game;

/// <summary>The trigger of a global skill. Does nothing, because global skills aren't implemented.</summary>
public sealed class TriggerSkillGlobal(SkillGlobalMeta row, int eventID) : Trigger(row, eventID)
{
    public override bool Execute() => true;
}
