namespace Game;

/// <summary>A creature that a role calls.</summary>
public partial class Summon : Role
{
    /// <summary>Whose it is.</summary>
    public Role? triggerRole;
}
