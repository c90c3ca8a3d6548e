namespace Game;

// What a star is worth in this battle.
public sealed partial class Battle
{
    public int TopStarShowValue = 50;
    public int TopStarRotateValue = 90;
    public int StarTransValue = 100;
    public int StarWinCount = 10;
}
