/*
 * Finds a battle's mode settings: the type picks the table and the ID the row, with null for other
 * types.
 */
namespace Game;

public sealed class GameModeMetaManager
{
    public BaseDataManager<JediModeMeta> jediModeMetas = new();
    public BaseDataManager<StarModeMeta> starModeMetas = new();

    public GameModeMeta? GetModeMeta(int type, int modeID) => (GameModeType)type switch
    {
        GameModeType.Jedi => jediModeMetas.Get(modeID),
        GameModeType.Star => starModeMetas.Get(modeID),
        _ => null,
    };
}
