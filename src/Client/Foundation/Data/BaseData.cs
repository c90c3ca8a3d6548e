namespace Game;

/// <summary>A record with an id: a row of a configuration table, or an object in a battle.</summary>
public class BaseData
{
    public int id;
    public string name = "";

    /// <summary>
    /// Returns a hash of the record's state, or 0 if the class doesn't override it. Clients compare these hashes to detect a desync.
    /// </summary>
    public virtual int GetHash() => 0;
}
