/*
 * Configures an effect that carries other effects. Read fills the common fields and the area's own
 * numbers, then parses the nested list with EffectMeta.ReadList, which handles every effect type.
 */
using System.Collections.Generic;

namespace Game;

public sealed class AddContinuousAreaEffectMeta : EffectMeta
{
    public int radius;
    public int duration;
    public int cd;
    public int interval;
    public string? gfx;
    public List<EffectMeta> effects = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        radius = row.Int("radius");
        duration = row.Int("duration");
        cd = row.Int("cd", 1);
        interval = row.Int("interval");
        gfx = row.Text("gfx");
        effects = EffectMeta.ReadList(row);
    }
}
