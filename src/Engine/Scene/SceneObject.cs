using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>
/// A node in the scene or in a template. Templates aren't part of the scene: their hooks aren't called, and lookups in the scene don't
/// find them.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> _components = new(2);
    private string _name;
    private string _tag = "";
    private bool _active = true;

    /// <summary>Creates an empty object at the origin of its parent, or of the scene if there is no parent.</summary>
    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent.Exists() ? parent : null, !parent.Exists() || parent.InScene) { }

    private SceneObject(string name, SceneObject? parent, bool inScene)
    {
        _name = name;
        InScene = inScene;
        Transform = new Transform();
        Transform.Attach(this);
        _components.Add(Transform);
        Transform.Enter(parent?.Transform);
        ActiveInTree = parent == null || parent.ActiveInTree;
        if (inScene) World.Current.Enter(this);
    }

    /// <summary>Creates the root of a new template.</summary>
    public static SceneObject NewTemplate(string name) => new(name, null, inScene: false);

    public Transform Transform { get; }

    /// <summary>Whether the object is in the scene, as opposed to a template.</summary>
    public bool InScene { get; }

    public SceneObject? Parent => Transform.Parent?.Owner;

    public IReadOnlyList<Component> Components => _components;

    public int Layer { get; set; }

    public override string Name
    {
        get => _name;
        set
        {
            if (value == _name) return;
            if (InScene && !IsDestroyed) World.Current.Names.Move(this, _name, value);
            _name = value;
        }
    }

    /// <summary>The tag, or an empty string.</summary>
    public string Tag
    {
        get => _tag;
        set
        {
            if (value == _tag) return;
            if (InScene && !IsDestroyed) World.Current.Tags.Move(this, _tag, value);
            _tag = value;
        }
    }

    /// <summary>The object's own active flag. The object is only active in the scene if all its ancestors are active, too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (value == _active) return;
            _active = value;
            RefreshActivity();
        }
    }

    /// <summary>Whether the object and all its ancestors are active.</summary>
    public bool ActiveInTree { get; private set; }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) =>
        typeof(Component).IsAssignableFrom(type) && !type.IsAbstract && type != typeof(Transform)
            ? Add((Component)Activator.CreateInstance(type)!)
            : throw new ArgumentException($"{type.Name} can't be added to a scene object.", nameof(type));

    private Component Add(Component component)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        component.Attach(this);
        _components.Add(component);
        if (!InScene) return component;
        component.Create();
        component.RefreshRunning();
        return component;
    }

    internal void Remove(Component component) => _components.Remove(component);

    /// <summary>
    /// Updates the active state of the subtree, then calls OnEnable or OnDisable on all affected components. They are collected first,
    /// because these hooks may change the tree.
    /// </summary>
    internal void RefreshActivity()
    {
        List<Component> changed = World.Current.Changed;
        int first = changed.Count;
        RefreshFlags(Parent?.ActiveInTree ?? true, changed);
        int end = changed.Count;
        for (int i = first; i < end; i++) changed[i].RefreshRunning();
        changed.RemoveRange(first, end - first);
    }

    private void RefreshFlags(bool above, List<Component> changed)
    {
        bool active = above && _active && !IsDying;
        if (active == ActiveInTree) return;
        ActiveInTree = active;
        if (InScene)
        {
            foreach (Component component in _components)
            {
                if (component.ShouldRun != component.IsRunning) changed.Add(component);
            }
        }
        foreach (Transform child in Transform.ChildList) child.Owner.RefreshFlags(active, changed);
    }

    private protected override void OnDestroying()
    {
        if (InScene)
        {
            RefreshActivity();
            // Repeat, as the hooks may have added components.
            while (CallDestroyHooks()) { }
        }
        Transform.Leave();
        Bury();
    }

    /// <summary>Calls OnDestroy on the components in the subtree that haven't received it yet. Returns false if there are none.</summary>
    private bool CallDestroyHooks()
    {
        bool called = false;
        List<Component> dying = World.Current.Changed;
        int first = dying.Count;
        Gather(dying);
        int end = dying.Count;
        for (int i = first; i < end; i++)
        {
            // Skip objects that a hook has moved out of the subtree. They aren't destroyed.
            if (dying[i].Transform.IsBelow(Transform)) called |= dying[i].CallOnDestroy();
        }
        dying.RemoveRange(first, end - first);
        return called;
    }

    private void Gather(List<Component> all)
    {
        all.AddRange(_components);
        foreach (Transform child in Transform.ChildList) child.Owner.Gather(all);
    }

    /// <summary>Removes the subtree from the scene and marks it as destroyed. Called after all destruction hooks.</summary>
    private void Bury()
    {
        if (InScene) World.Current.Leave(this);
        while (Transform.ChildList.Count > 0)
        {
            SceneObject child = Transform.ChildList[^1].Owner;
            Transform.ChildList.RemoveAt(Transform.ChildList.Count - 1);
            child.Bury();
        }
        foreach (Component component in _components) component.MarkDestroyed();
        MarkDestroyed();
    }
}
