namespace Game;

/// <summary>The purpose of a timer. Each type has its own pool.</summary>
public enum FramerType
{
    Role_AddHP,
    Role_Landing,
    Role_HideFlyEffect,
    Food_Create,
    Food_Collision,
    AddContinuousAreaEffect,
    AddStateEffect,
    HpEffect_RestoreTime,
    ShiftEffect_RestoreTime,
    CurveEffect_RestoreTime,
    TeleportEffect_RestoreTime,
    BounceEffect_RestoreTime,
    ShiftEffect_UnableEffectTime,
    CurveEffect_UnableEffectTime,
    TeleportEffect_UnableEffectTime,
    BounceEffect_UnableEffectTime,
    SummonEffect,
    RoleDieDropStar,
    Count,
}
