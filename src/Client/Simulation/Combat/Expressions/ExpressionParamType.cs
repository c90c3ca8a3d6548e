namespace Game;

/// <summary>The parameters that formulas in the config tables can use.</summary>
public enum ExpressionParamType
{
    Hp_Current,
    Hp_Max,
    Dp_Current,
    Spd_Current,
    Target_Distance,
    Target_Bullet_Distance,
    Target_Number,
    Hold_Time,
    Is_Back,
    Attr_Skill1EffectBonus,
    Attr_Skill2EffectBonus,
    Attr_Skill3EffectBonus,
    Count,
}
