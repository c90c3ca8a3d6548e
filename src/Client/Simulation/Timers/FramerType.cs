namespace Game;

/// <summary>What a timer is for. Each kind has a pool of its own.</summary>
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
