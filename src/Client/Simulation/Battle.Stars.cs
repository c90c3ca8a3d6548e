namespace Game;

// The star settings of this battle.
public sealed partial class Battle
{
    /// <summary>The minimum star power at which a star is shown above the role.</summary>
    public int TopStarShowValue = 50;
    /// <summary>The minimum star power at which the star above the role rotates.</summary>
    public int TopStarRotateValue = 90;
    /// <summary>The star power at which a role's star is full, so that the role can deliver it.</summary>
    public int StarTransValue = 100;
    /// <summary>The number of stars that a team must deliver to win.</summary>
    public int StarWinCount = 10;
}
