/*
 * Extends the common state settings with the timings and top of a flight. Takeoff and landing each
 * have a second, independently configured duration for highland.
 */
namespace Game;

public sealed class EffectFlyStateMeta : EffectStateMeta
{
    public int takeoff;
    public int landing;
    public int takeoffHighland;
    public int landingHighland;
    public Fix top;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        takeoff = row.Frames("takeoff");
        landing = row.Frames("landing");
        takeoffHighland = row.Frames("takeoffHighland");
        landingHighland = row.Frames("landingHighland");
        top = row.Hundredths("top");
    }
}
