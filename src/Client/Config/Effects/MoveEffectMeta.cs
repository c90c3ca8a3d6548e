namespace Game;

/// <summary>Animation of a role that is moved by an effect.</summary>
public enum AnimationEffectType { None, HitBack, HitJump, Jump }

/// <summary>
/// Which way a role faces while it moves: in the direction of the movement (Positive) or in the opposite direction (Negative). An effect
/// with the value Source doesn't change the role's current setting.
/// </summary>
public enum TowardType { Source, Positive, Negative }

/// <summary>
/// Direction in which an effect moves its target: away from the caster, in the caster's facing direction, in the target's facing direction,
/// or away from the bullet.
/// </summary>
public enum DirectionType { AttackVictimCenter, Attack, Victim, BulletVictimCenter }

public abstract class MoveEffectMeta : EffectMeta
{
    public MoveEffectType moveEffectType;
    public AnimationEffectType animEffectType;
    public TowardType towardType;
    public DirectionType directionType;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        animEffectType = row.Kind<AnimationEffectType>("animEffectType");
        towardType = row.Kind<TowardType>("toward");
        directionType = row.Kind<DirectionType>("direction");
    }
}
