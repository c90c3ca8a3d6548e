namespace Game;

/// <summary>A record with an id: a row of a table, or something that lives in a battle.</summary>
public class BaseData
{
    public int id;
    public string name = "";

    /// <summary>The record's share in the state that all clients compare.</summary>
    public virtual int GetHash() => 0;
}
