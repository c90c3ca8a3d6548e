namespace Game;

/// <summary>Reads the configuration tables of the scripts into records.</summary>
public sealed class ConfigManager
{
    public void Load() { }
}
