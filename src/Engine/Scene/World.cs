using System.Collections.Generic;
using System.Diagnostics;

namespace Zorva.Engine;

/// <summary>The mutable state of the running scene. Each engine loop starts with a new instance.</summary>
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

    /// <summary>How often a particle effect has started so far.</summary>
    public int StartedEffects { get; set; }

    public List<RenderTexture> FreeRenderTextures { get; } = [];
    public HashSet<SceneObject> Kept { get; } = [];

    /// <summary>
    /// Components whose hooks are being called. Used like a stack: if a hook activates or destroys other objects, their components are
    /// appended, and removed again after their hooks have been called.
    /// </summary>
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
        // Search again each time, as hooks may destroy and create other objects.
        while (Roots.Find(r => !r.Owner.IsDying && !(butKept && Kept.Contains(r.Owner))) is { } root) root.Owner.Destroy();
    }
}
