using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>An opening in the ground through which roles travel to another one.</summary>
public partial class Hole : WorldObject
{
    /// <summary>How long its picture grows or shrinks, in logic frames: half a second.</summary>
    private static readonly int AnimFrames = (GameConst.logicFramesPerSecond + 1) / 2;

    public readonly HoleInfo info = new();

    public HoleMeta meta = null!;

    /// <summary>The frames since it opened, and since it began to shrink.</summary>
    public int frame, closing;

    /// <summary>Who is on the way through it.</summary>
    public readonly List<Role> roles = [];

    public Hole()
    {
        Type = WorldObjectType.Hole;
        AddTag(TagType.Hole);
    }

    public new HoleView? view { get => (HoleView?)base.view; set => base.view = value; }

    /// <summary>Opens it where its record says.</summary>
    /// <param name="onScale">Its picture grows from nothing.</param>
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
            // By frames, not by its picture: all clients must take it away at the same time.
            if (++closing >= AnimFrames) info.isWork = false;
            return;
        }
        for (int i = roles.Count - 1; i >= 0; i--) roles[i].model.GetHoleState()?.ExitHole();
        if (roles.Count == 0) info.onScale = -1;
    }

#pragma warning disable RS0030 // A picture's time.
    public override void Render(float dt)
    {
        if (info.onScale != 0) view.Try(info.onScale * dt, static (view, change) => view.Resize(change));
    }
#pragma warning restore RS0030

    public override int GetHash() => model.coord.x.Raw ^ model.coord.y.Raw ^ model.coord.z.Raw;

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("h=").Append(id));
}
