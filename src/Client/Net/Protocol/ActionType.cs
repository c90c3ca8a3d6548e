namespace com.quorvanel.zorva.protocol.game;

/// <summary>The kinds of player actions that are sent to the server.</summary>
public enum ActionType
{
    Empty,
    Move,
    LevelUp,
    Revive,
    Climb,
    Dive,
    Skill1Start,
    Skill1Process,
    Skill1Use,
    Skill1Cancel,
    Skill2Start,
    Skill2Process,
    Skill2Use,
    Skill2Cancel,
    Skill3Start,
    Skill3Process,
    Skill3Use,
    Skill3Cancel,
    Skill4Start,
    Skill4Process,
    Skill4Use,
    Skill4Cancel,
    Skill5Start,
    Skill5Process,
    Skill5Use,
    Skill5Cancel,
    Count,
}
