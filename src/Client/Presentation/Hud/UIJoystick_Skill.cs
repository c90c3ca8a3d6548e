namespace Game;

/// <summary>The button of a skill, which also aims it.</summary>
public partial class UIJoystick_Skill
{
    /// <summary>The slot has a skill that can be operated.</summary>
    public bool skill_Enable;

    /// <summary>The skill can be used now.</summary>
    public bool skill_CanUse;
}
