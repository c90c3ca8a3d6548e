using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Everything that a running scene changes. A new engine loop starts with a new one.</summary>
internal sealed class World
{
    public static World Current { get; set; } = new();

    public List<Transform> Roots { get; } = [];
    public NameIndex Names { get; } = new();
    public NameIndex Tags { get; } = new();
    public HookLists Hooks { get; } = new();
    public RoutineList Routines { get; } = new();
    public VisibleComponents Visible { get; } = new();
    public HashSet<SceneObject> Kept { get; } = [];

    /// <summary>Components that are being told of a change. Nested changes add at the end and clean up after themselves.</summary>
    public List<Component> Changed { get; } = [];

    public void Enter(SceneObject o) => Names.Add(o, o.Name);

    public void Leave(SceneObject o)
    {
        Names.Remove(o, o.Name);
        Tags.Remove(o, o.Tag);
        Kept.Remove(o);
    }

    public void DestroyAll()
    {
        while (Roots.Count > 0) Roots[^1].Owner.Destroy();
    }
}
