using System;

namespace Zorva.Engine;

/// <summary>A part of a scene object.</summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;
    private bool _created;

    /// <summary>The object that the component belongs to. Unset only in a component made by plain new.</summary>
    public SceneObject Owner { get; private set; } = null!;

    public Transform Transform => Owner.Transform;

    /// <summary>The name of the object that it belongs to.</summary>
    public override string Name
    {
        get => Owner?.Name ?? "";
        set => Owner.Name = value;
    }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (value == _enabled) return;
            _enabled = value;
            RefreshRunning();
        }
    }

    /// <summary>Enabled and active in the tree, and told so.</summary>
    public bool IsRunning { get; private set; }

    internal bool ShouldRun => _created && _enabled && Owner.ActiveInTree && !IsDying;

    /// <summary>Runs inside the call that adds or copies the component, also on an inactive object.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void OnDisable() { }

    /// <summary>Runs inside the call that destroys the component, after <see cref="OnDisable"/>.</summary>
    protected internal virtual void OnDestroy() { }

    private protected virtual void OnCreating() { }

    private protected virtual void OnRunning() { }

    internal void Attach(SceneObject owner) => Owner = owner;

    internal void Create()
    {
        if (IsDying) return;
        _created = true;
        OnCreating();
        Guard(static c => c.OnCreate());
    }

    internal void RefreshRunning()
    {
        if (ShouldRun == IsRunning) return;
        IsRunning = !IsRunning;
        if (IsRunning)
        {
            OnRunning();
            Guard(static c => c.OnEnable());
        }
        else
        {
            Guard(static c => c.OnDisable());
        }
    }

    /// <summary>False when it was called before.</summary>
    internal bool CallOnDestroy()
    {
        RefreshRunning();
        // That hook may have destroyed the whole object.
        if (!_created) return false;
        _created = false;
        Guard(static c => c.OnDestroy());
        return true;
    }

    private protected override void OnDestroying()
    {
        if (Owner == null) return;
        CallOnDestroy();
        Owner.Remove(this);
    }

    /// <summary>Runs a hook: an error ends this call only.</summary>
    private protected void Guard(Action<Component> hook)
    {
        try
        {
            hook(this);
        }
        catch (Exception e)
        {
            EngineLog.Error(e, this);
        }
    }
}
