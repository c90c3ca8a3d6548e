namespace Game;

/// <summary>A record that can be loaded from a row of a config table.</summary>
public interface IConfigRecord
{
    void Read(ConfigRow row);
}
