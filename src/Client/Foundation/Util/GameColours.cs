using Zorva.Engine;

namespace Game;

/// <summary>The named colours in Art/Game.colours.</summary>
public static class GameColours
{
    /// <summary>The colours of the player's own role, of the player's team, and of the other team.</summary>
    public static Color Own => Find("own");
    public static Color MyTeam => Find("my.team");
    public static Color OtherTeam => Find("other.team");

    private static Color Find(string name) =>
        Resources.Load<ColourTable>(ColourTable.FileName) is { } table && table.TryFind(name, out Color colour) ? colour : Color.White;
}
