/*
 * Renders the bullets that aren't destroyed yet, and writes the whole list as text for state
 * hashes.
 */
using System.Text;

namespace Game;

/// <summary>All bullets in the battle.</summary>
public sealed class BulletManager : WorldObjectManager<Bullet>
{
#pragma warning disable RS0030 // The duration of a rendered frame.
    public override void Render(float dt)
    {
        foreach (Bullet bullet in walk.Backward(list))
        {
            if (!bullet.model.IsDestory) bullet.Try(dt, static (bullet, dt) => bullet.Render(dt));
        }
    }
#pragma warning restore RS0030

    public override StringBuilder GetHashString(StringBuilder sb)
    {
        sb.Append("{bullets=");
        // Bullets 5 and 6 give "{bullets={b=5…},{b=6…},}", so a different list order gives a
        // different text.
        foreach (Bullet bullet in list) bullet.GetHashString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }
}
