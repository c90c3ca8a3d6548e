#pragma warning disable RS0030 // For views.

using Zorva.Engine;

namespace Game;

/// <summary>Animations that all roles have, by their names.</summary>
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

/// <summary>The values of <see cref="RoleAnimIntegerType.Animation"/>.</summary>
public enum RoleAnimIntegerAnimationType { Idle = 1, Run, Swim, Hit, Fly }

/// <summary>Moves the body of a role.</summary>
public class RoleAnimator
{
    public static void InitAnimHash() { }
    public virtual void SetRoleAnimTrigger(RoleAnimTriggerType type) { }
    public virtual void ResetRoleAnimTrigger(RoleAnimTriggerType type) { }
    public virtual void SetRoleAnimBool(RoleAnimBoolType type, bool value) { }
    public virtual void SetRoleAnimInteger(RoleAnimIntegerType type, int value) { }

    public virtual bool HasAnimParam(string name, AnimatorParameterKind kind) => false;
    public virtual void SetAnimTriggerByName(string key) { }

    /// <param name="normalize">Where in the animation: 0 at its start, 1 at its end.</param>
    public virtual void SetAnimTimeByName(string name, float normalize, int layer) { }

    public virtual void PlayRoleCommonAnim(RoleAnimCommonType type) { }
    public virtual void StartFly() { }
    public virtual void Landing() { }
    public virtual void EndFly() { }
}
