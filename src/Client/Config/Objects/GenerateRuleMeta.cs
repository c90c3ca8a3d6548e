namespace Game;

/// <summary>A rule for spawning items. Only available to scripts: the client itself spawns items as defined by the map.</summary>
public sealed class GenerateRuleMeta : BaseData, IConfigRecord
{
    public int init_frame;
    public int init_height;
    public int height;
    public int interval;
    public bool batch;
    public int terrain;
    public int execute_time;

    public void Read(ConfigRow row)
    {
        id = row.Int("id");
        init_frame = row.Int("init_frame");
        init_height = row.Int("init_height");
        height = row.Int("height");
        interval = row.Int("interval");
        batch = row.Int("batch") == 1;
        terrain = row.Int("terrain");
        execute_time = row.Int("execute_time");
    }

    public override int GetHash() => init_frame ^ init_height ^ height ^ interval ^ terrain ^ execute_time;
}
