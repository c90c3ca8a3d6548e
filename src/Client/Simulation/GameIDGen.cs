namespace Game;

/// <summary>
/// Assigns ids to the objects of a battle, counting each kind from 1. All clients create objects in the same order, so an id
/// refers to the same object on all of them.
/// </summary>
public static class GameIDGen
{
    internal sealed class Counters
    {
        public int Meta, Food, Tool, Star, Hole, Bullet, Framer, ActionSequence, Projectile, EffectState, AITick;
    }

    private static Counters s_current => Battle.Current.ids;

    /// <summary>Resets the ids for a new battle.</summary>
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
