/*
 * Reads a stacking state that carries its own list of effects, along with a radius and two
 * timings.
 */
using System.Collections.Generic;

namespace Game;

public sealed class EffectAuraStateMeta : StackingStateMeta
{
    public Fix radius;
    public int cd;
    public int interval;
    public List<EffectMeta> effects = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        // Fix.None marks a radius that is missing from the row.
        radius = row.Hundredths("radius", Fix.None);
        cd = row.Frames("cd", 1);
        interval = row.Frames("interval", 1);
        effects = EffectMeta.ReadList(row);
    }
}
