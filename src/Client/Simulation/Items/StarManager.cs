namespace Game;

/// <summary>The stars of the battle.</summary>
public partial class StarManager : WorldObjectManager<Star>
{
    /// <summary>Whether one lies in that square of the dynamic grid.</summary>
    public bool Has(int x, int z) => false;
}
