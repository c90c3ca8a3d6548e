namespace Game;

/// <summary>The animations that all roles have.</summary>
public enum RoleAnimCommonType
{
    Idle, Run, Swim, Fly, Win, Evolution, Stun, Death_01, Death_02, Death_03, Swim_Death_01, Hit_01, Hit_02, Hit_03,
    Bounce_Fly_01, Bounce_Fly_02, Hit_Fly_01, Hit_Fly_02, Hit_Fly_03, Hit_Fly_04, Hit_Fly_05, Hit_Fly_06, Hit_Fly_07,
    Jump_01, Jump_02, Jump_03, Jump_04, Jump_05,
}

public enum RoleAnimTriggerType
{
    Jump_03, Jump_05, Force_Jump_01, Force_Jump_04, Hit_Fly_03, Hit_Fly_05, Force_Hit_Fly_01, Hit_Swim, Swim_Death_01,
    Death_03, Bounce_Fly_02,
}

public enum RoleAnimBoolType { Stun, Hit_03, Hit_Stun }

public enum RoleAnimIntegerType { Animation }

/// <summary>
/// A role's basic animations. These are the values of the animator parameter <see cref="RoleAnimIntegerType.Animation"/>.
/// </summary>
public enum RoleAnimIntegerAnimationType { Idle = 1, Run = 2, Swim = 3, Hit = 4, Fly = 5 }

public enum BulletAnimCommonType { Fly, Trigger, Explode }

public enum StarAnimCommonType { Idle, Born, Miss, Death }

public enum TopStarAnimCommonType { Die }
