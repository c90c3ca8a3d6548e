namespace Game;

/// <summary>How a moved role looks.</summary>
public enum AnimationEffectType { None, HitBack, HitJump, Jump }

/// <summary>Where a moved role faces: as before, the way it moves, or against it.</summary>
public enum TowardType { Source, Positive, Negative }

/// <summary>Which way it moves: from the caster to it, the caster's way, its own, or from the bullet to it.</summary>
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
