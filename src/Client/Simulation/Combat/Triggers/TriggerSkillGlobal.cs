namespace Game;

/// <summary>Answers an event for the whole battle. Global skills do nothing yet, so it only hears of it.</summary>
public sealed class TriggerSkillGlobal(SkillGlobalMeta row, int eventID) : Trigger(row, eventID)
{
    public override bool Execute() => true;
}
