using System.Collections.Generic;
using System.Diagnostics;

namespace Zorva.Engine;

/// <summary>Everything that a running scene changes. A new engine loop starts with a new one.</summary>
internal sealed class World
{
    private static World s_current = new();

    public static World Current
    {
        get
        {
            Debug.Assert(EngineLoop.IsMainThread, "The scene belongs to the main thread.");
            return s_current;
        }
        set => s_current = value;
    }

    public List<Transform> Roots { get; } = [];
    public NameIndex Names { get; } = new();
    public NameIndex Tags { get; } = new();
    public HookLists Hooks { get; } = new();
    public RoutineList Routines { get; } = new();
    public VisibleComponents Visible { get; } = new();
    public List<Animator> Animators { get; } = [];
    public List<ParticleSystem> Particles { get; } = [];
    public List<RenderTexture> FreePictures { get; } = [];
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

    public void DestroyAll(bool butKept)
    {
        // Searched anew each time: hooks destroy other objects and make new ones meanwhile.
        while (Roots.Find(r => !r.Owner.IsDying && !(butKept && Kept.Contains(r.Owner))) is { } root) root.Owner.Destroy();
    }
}
