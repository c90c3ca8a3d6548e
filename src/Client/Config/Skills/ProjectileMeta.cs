using System.Collections.Generic;

namespace Game;

/// <summary>How an action reaches its targets: the areas around the caster that it hits, or the bullets that it fires.</summary>
public sealed class ProjectileMeta : BaseData, IConfigRecord
{
    public ActionProjectileType type;
    public List<RangeMeta> ranges = [];
    public List<BulletMeta> bullets = [];

    public void Read(ConfigRow row)
    {
        name = row.Text("name", "");
        ranges = row.Records<RangeMeta>("ranges");
        bullets = BulletMeta.ReadList(row);
    }
}

public enum RangeType { Fan, Rect }

public sealed class RangeMeta : BaseData, IConfigRecord
{
    public RangeType type;
    public Fix range;
    public ExpressionNode? nodeRange;
    /// <summary>
    /// For a fan, the opening angle in degrees (360 is a full circle). Always even, so that it can be halved without rounding. For fans and
    /// rectangles, a negative value places the shape behind the role. In melee attacks, it also reverses all later ranges.
    /// </summary>
    public int dir;
    // Half extents of a rectangle. The config table contains its full width and height.
    public Fix width;
    public Fix height;
    public Fix offset;

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        type = row.Kind<RangeType>("type");
        range = row.Hundredths("range");
        nodeRange = row.Formula("range");
        dir = row.Int("dir");
        if (dir % 2 != 0)
        {
            row.Complain("ConfigManager._loadRanges: range dir can not be odd number !" + dir, GameUtil.CHANNEL_COMMON, $"dir: must be even, not {dir}");
            dir++;
        }
        width = row.Hundredths("width") / 2;
        height = row.Hundredths("height") / 2;
        offset = row.Hundredths("offset");
    }

    public override int GetHash() => (int)type ^ dir;
}
