using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>A hole in the ground. Roles use holes to travel underground.</summary>
public partial class Hole : WorldObject
{
    /// <summary>The duration of the opening and closing animations in logic frames: half a second.</summary>
    private static readonly int AnimFrames = (GameConst.logicFramesPerSecond + 1) / 2;

    public readonly HoleInfo info = new();

    public HoleMeta meta = null!;

    /// <summary>Logic frames since the hole opened.</summary>
    public int frame;

    /// <summary>Logic frames since the hole started to close.</summary>
    public int closing;

    /// <summary>The roles inside the hole.</summary>
    public readonly List<Role> roles = [];

    public Hole()
    {
        Type = WorldObjectType.Hole;
        AddTag(TagType.Hole);
    }

    public new HoleView? view { get => (HoleView?)base.view; set => base.view = value; }

    /// <summary>Opens the hole at the position in <see cref="info"/>.</summary>
    /// <param name="onScale">Whether to play the opening animation.</param>
    public void Reset(bool onScale)
    {
        roles.Clear();
        frame = closing = 0;
        view.Try(!onScale, static (view, atOnce) => view.Open(atOnce));
        ChangePos(info.coord);
        view.Try(static view => view.GetFog());
    }

    public void Close() => info.isOpen = false;

    public bool Remove(Role role) => roles.Remove(role);

    public override void Simulate()
    {
        if (!info.hasLife) return;
        frame++;
        if (frame >= info.life) Close();
        if (info.isOpen) return;
        if (info.onScale == -1)
        {
            // Count logic frames instead of waiting for the animation, so that the hole disappears at the same time on all clients.
            if (++closing >= AnimFrames) info.isWork = false;
            return;
        }
        for (int i = roles.Count - 1; i >= 0; i--) roles[i].model.GetHoleState()?.ExitHole();
        if (roles.Count == 0) info.onScale = -1;
    }

#pragma warning disable RS0030 // The duration of a rendered frame.
    public override void Render(float dt)
    {
        if (info.onScale != 0) view.Try(info.onScale * dt, static (view, change) => view.Resize(change));
    }
#pragma warning restore RS0030

    public override int GetHash() => model.coord.x.Raw ^ model.coord.y.Raw ^ model.coord.z.Raw;

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("h=").Append(id));
}
