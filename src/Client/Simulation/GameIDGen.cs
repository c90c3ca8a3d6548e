namespace Game;

/// <summary>
/// Numbers the objects of a battle, each kind from 1. Objects are made in the same order on every client, so a number
/// means the same object everywhere.
/// </summary>
public static class GameIDGen
{
    internal sealed class Counters
    {
        public int Meta, Food, Tool, Star, Hole, Bullet, Framer, ActionSequence, Projectile, EffectState, AITick;
    }

    private static Counters s_current => Battle.Current.ids;

    /// <summary>Begins a battle's own numbers.</summary>
    public static void Init() => Battle.Current.ids = new Counters();

    public static int NextMetaID() => ++s_current.Meta;
    public static int NextFoodID() => ++s_current.Food;
    public static int NextToolID() => ++s_current.Tool;
    public static int NextStarID() => ++s_current.Star;
    public static int NextHoleID() => ++s_current.Hole;
    public static int NextBulletID() => ++s_current.Bullet;
    public static int NextFramerID() => ++s_current.Framer;
    public static int NextActionSequenceID() => ++s_current.ActionSequence;
    public static int NextProjectileID() => ++s_current.Projectile;
    public static int NextEffectStateID() => ++s_current.EffectState;
    public static int NextAITickID() => ++s_current.AITick;
}
