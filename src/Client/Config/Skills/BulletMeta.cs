using System.Collections.Generic;

namespace Game;

public enum BulletType { Shift, Curve }

/// <summary>
/// Settings for a group of bullets that an action fires at once. Derived classes define how the bullets move, so the speed in
/// <see cref="WorldObjectMeta"/> isn't used.
/// </summary>
public abstract class BulletMeta : WorldObjectMeta
{
    private static readonly RecordKinds<BulletMeta, BulletType> s_kinds = new("bulletType", null,
        "ConfigManager._loadBullets: Can not find bullet meta: ", type => Create((BulletType)type));

    /// <summary>ID of the <see cref="BulletViewMeta"/> that defines the bullet's model.</summary>
    public int bulletId;
    public BulletType bulletType;
    public int count;
    public ExpressionNode? nodeCount;
    /// <summary>Angle of the fan over which the bullets spread, in degrees.</summary>
    public int angle;
    public ExpressionNode? nodeAngle;
    /// <summary>Logic frame, counted from the start of the action, in which the bullets are fired.</summary>
    public int frame;
    /// <summary>Rotation of the whole fan of bullets relative to the aiming direction, in degrees.</summary>
    public int offset;
    public new Fix height;
    public Fix offLeftRight;
    public Fix offFrontBack;
    /// <summary>
    /// Radius of the explosion. If the tables contain no value, the radius is unlimited: a bullet that reaches the end of its flight hits
    /// every role on the map.
    /// </summary>
    public Fix splashRadius;
    public ExpressionNode? nodeSplashRadius;
    public int explodeDelay;
    public int destroyDelay;
    public new Fix radius;

    public override void Read(ConfigRow row)
    {
        id = row.Int("id");
        bulletId = row.Int("bulletId");
        count = row.Int("count");
        nodeCount = row.Formula("count");
        angle = row.Int("angle");
        nodeAngle = row.Formula("angle");
        frame = row.Frames("frame");
        offset = row.Int("offset");
        height = row.Hundredths("height");
        offLeftRight = row.Hundredths("offLeftRight");
        offFrontBack = row.Hundredths("offFrontBack");
        splashRadius = row.Hundredths("splashRadius", Fix.None);
        nodeSplashRadius = row.Formula("splashRadius");
        explodeDelay = row.Frames("explodeDelay");
        destroyDelay = row.Frames("destroyDelay", 15);
        radius = row.Hundredths("radius");
    }

    internal static List<BulletMeta> ReadList(ConfigRow owner) => s_kinds.Read(owner, "bullets");

    private static BulletMeta? Create(BulletType type) => type switch
    {
        BulletType.Shift => new ShiftBulletMeta(),
        BulletType.Curve => new CurveBulletMeta(),
        _ => null,
    };
}

/// <summary>
/// A bullet that flies in a straight line. <see cref="tracking"/> only turns the bullet to face its target. It doesn't change the flight
/// path.
/// </summary>
public sealed class ShiftBulletMeta : BulletMeta
{
    public SpeedPhases phases = new();
    public StopConditionType stopCondType;
    public int interval;
    public bool tracking;
    public int sensitivity;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        bulletType = BulletType.Shift;
        phases = SpeedPhases.Read(row);
        stopCondType = row.Kind<StopConditionType>("stopCondition");
        interval = row.Frames("interval", 1);
        tracking = row.Bool("tracking", false);
        sensitivity = row.Int("sensitivity");
    }
}

public enum CurveLineType { None, Para, Flop, Bloom, Cave }

/// <summary>A bullet that flies in an arc.</summary>
public sealed class CurveBulletMeta : BulletMeta
{
    public CurveLineType lineType;
    public Fix distance;
    public ExpressionNode? nodeDistance;
    public int duration;
    public ExpressionNode? nodeDuration;
    public Fix top;
    /// <summary>True if the bullet lands where the player aims, false if it flies as far as <see cref="distance"/> specifies.</summary>
    public bool isFree;
    public bool isConstantTime;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        bulletType = BulletType.Curve;
        lineType = row.Kind("lineType", CurveLineType.Para);
        distance = row.Hundredths("distance");
        nodeDistance = row.Formula("distance");
        duration = row.Frames("duration");
        nodeDuration = row.Formula("duration");
        top = row.Hundredths("top");
        isFree = row.Bool("isFree", false);
        isConstantTime = row.Bool("isConstantTime", false);
    }
}
