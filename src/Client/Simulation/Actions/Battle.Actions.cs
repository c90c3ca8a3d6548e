/*
 * Gives each battle its own action pool and exposes the current battle's pool statically.
 */
namespace Game;

public sealed partial class Battle
{
    public readonly ActionPool actionPool = new();
}

public sealed partial class GameLogic
{
    public static ActionPool s_actionPool => Battle.Current.actionPool;
}
