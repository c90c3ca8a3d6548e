/*
 * Reads the shake's components and shock as floats, whereas the other effects store their lengths
 * as Fix. The duration is in logic frames.
 */
namespace Game;

/// <summary>The configuration of an effect that shakes the camera.</summary>
public sealed class VibrationEffectMeta : EffectMeta
{
    public float vx;
    public float vy;
    public float vz;
    public float shock;
    public int duration;
    public bool fade;
    public bool onlySelf;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        vx = row.Float("vx");
        vy = row.Float("vy");
        vz = row.Float("vz");
        shock = row.Float("shock");
        duration = row.Frames("duration");
        // If the row sets neither flag, fade is on and onlySelf is off.
        fade = row.Bool("fade", true);
        onlySelf = row.Bool("onlySelf", false);
    }
}
