using System.Collections.Generic;

namespace Game;

/// <summary>How an action reaches its targets: directly or with bullets.</summary>
public enum ActionProjectileType { Melee, Range }

/// <summary>One step of a skill. Every skill starts with the action whose id is 1.</summary>
public sealed class ActionMeta : BaseData, IConfigRecord
{
    /// <summary>Duration in logic frames.</summary>
    public int duration;
    public string? animation;
    public bool animPlay;
    public bool canMove;
    public bool canRotate;
    /// <summary>If above 0, the role turns to a target within this range, regardless of where the player aims.</summary>
    public Fix lockingRange;
    public ActionFavoriteType favorite;
    public int sensitivity;
    public ActionProjectileType type;
    public ProjectileMeta projectile = new();
    public List<EffectMeta> effects = [];
    public List<ActionJumpMeta> nextActions = [];
    public bool isLastAction;

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        duration = row.Frames("duration");
        animation = row.Text("animation");
        animPlay = row.Bool("animPlay", true);
        canMove = row.Bool("canMove", false);
        canRotate = row.Bool("canRotate", false);
        lockingRange = row.Hundredths("lockingRange");
        favorite = row.Kind<ActionFavoriteType>("favorite");
        sensitivity = row.Int("sensitivity", 180);
        if (sensitivity is <= 0 or > 180) Report(row, $"sensitivity: {sensitivity}, must be (0,180] !", $"sensitivity: must be from 1 to 180, not {sensitivity}");

        type = row.Kind<ActionProjectileType>("type");
        projectile = row.RecordOrNew<ProjectileMeta>("projectile");
        projectile.type = type;
        effects = EffectMeta.ReadList(row);
        nextActions = row.Records<ActionJumpMeta>("next");
        isLastAction = nextActions.Count == 0 || nextActions.Exists(jump => jump.nextActionId == 0);

        foreach (EffectMeta effect in effects)
        {
            if (effect.frame <= duration) continue;
            Report(row, $"Action duration: {duration}, Effect id: {effect.id}, Effect name: {effect.name}, Effect frame: {effect.frame}, effect frame can not > action duration !",
                $"effects[id {effect.id}]: frame: {effect.frame} is after the end of the action, which has the duration {duration}");
        }
    }

    public override int GetHash()
    {
        int hash = projectile.GetHash();
        foreach (EffectMeta effect in effects) hash ^= effect.GetHash();
        foreach (ActionJumpMeta jump in nextActions) hash ^= jump.GetHash();
        return hash;
    }

    private void Report(ConfigRow row, string problem, string remedy) =>
        row.Complain($"ConfigManager._loadActions: Action id: {id}, Action name: {name}, {problem}", GameUtil.CHANNEL_SKILL, remedy);
}

/// <summary>Continues a skill with another action if an event occurs while the conditions are met.</summary>
public sealed class ActionJumpMeta : BaseData, IConfigRecord
{
    public string nextEvent = "";
    public int eventID;
    public List<ConditionMeta> nextConditions = [];
    /// <summary>ID of the next action, or 0 to end the skill. Must be configured, because the default of -1 is invalid.</summary>
    public int nextActionId;

    public void Read(ConfigRow row)
    {
        if (row.Text("nextEvent") is not { } eventName) row.Refuse("nextEvent", "the name of an event", null);
        else (nextEvent, eventID) = (eventName, SkillBaseMeta.FindEventID(row, "nextEvent", eventName));
        nextConditions = row.Records<ConditionMeta>("nextConditions");
        nextActionId = row.Int("nextActionId", -1);
    }

    public override int GetHash() => nextActionId;
}
