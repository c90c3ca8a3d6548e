/*
 * Advances the battle's holes by one logic frame and hands those that have finished closing back
 * to the pool for reuse.
 */
using System.Text;

namespace Game;

/// <summary>All holes in the battle.</summary>
public partial class HoleManager : WorldObjectManager<Hole>
{
    public override void Simulate()
    {
        foreach (Hole hole in walk.Backward(list))
        {
            hole.Try(static hole => hole.Simulate());
            // Closing only clears isOpen; isWork stays true until the shrinking frames have been
            // counted.
            if (hole.info.isWork) continue;
            Remove(hole);
            GameScene.s_gameHole.RecoveryHoleToPool(hole);
        }
    }

    public override StringBuilder GetHashString(StringBuilder sb) => GetHashString(sb, "holes");
}
