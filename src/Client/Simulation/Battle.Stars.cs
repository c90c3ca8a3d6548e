namespace Game;

// The star settings of this battle. All but the last are amounts of star power.
public sealed partial class Battle
{
    public int TopStarShowValue = 50;
    public int TopStarRotateValue = 90;
    public int StarTransValue = 100;
    public int StarWinCount = 10;
}
