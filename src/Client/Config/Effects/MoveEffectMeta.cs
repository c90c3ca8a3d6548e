namespace Game;

/// <summary>Animation of a role that is moved by an effect.</summary>
public enum AnimationEffectType { None, HitBack, HitJump, Jump }

/// <summary>Facing direction of a moved role: unchanged, in the direction of movement, or opposite to it.</summary>
public enum TowardType { Source, Positive, Negative }

/// <summary>Direction of the movement: away from the caster, the caster's heading, the target's own heading, or away from the bullet.</summary>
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
