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
        takeoff = row.Int("takeoff");
        landing = row.Int("landing");
        takeoffHighland = row.Int("takeoffHighland");
        landingHighland = row.Int("landingHighland");
        top = row.Hundredths("top");
    }
}
