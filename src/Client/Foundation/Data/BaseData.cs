namespace Game;

/// <summary>A record with an id: a row of a configuration table, or an object in a battle.</summary>
public class BaseData
{
    public int id;
    public string name = "";

    /// <summary>Overridden to return a hash of the record's state. Clients compare these hashes to detect a desync.</summary>
    public virtual int GetHash() => 0;
}
