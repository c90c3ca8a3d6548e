namespace Game;

/// <summary>Reads its fields from a row of the tables.</summary>
public interface IConfigRecord
{
    void Read(ConfigRow row);
}
