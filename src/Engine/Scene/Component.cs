using System;

namespace Zorva.Engine;

/// <summary>Base class for components, which define what a scene object does.</summary>
public abstract class Component : EngineObject
{
    private bool _enabled = true;
    private bool _created;

    /// <summary>The scene object that the component belongs to. Null only if the component was created with "new" and never added.</summary>
    public SceneObject Owner { get; private set; } = null!;

    public Transform Transform => Owner.Transform;

    /// <summary>The scene object's name.</summary>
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

    /// <summary>Whether the component is enabled and active, and <see cref="OnEnable"/> has been called.</summary>
    public bool IsRunning { get; private set; }

    internal bool ShouldRun => _created && _enabled && Owner.ActiveInTree && !IsDying;

    /// <summary>Called when the component has been added to an object or created as a copy, even if the object is inactive.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void OnDisable() { }

    /// <summary>Called while the component is being destroyed, after <see cref="OnDisable"/>.</summary>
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

    /// <summary>Calls <see cref="OnDestroy"/>. Returns false if that has already happened.</summary>
    internal bool CallOnDestroy()
    {
        RefreshRunning();
        // If OnDisable has destroyed the whole object, OnDestroy has already been called.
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

    /// <summary>Calls a hook and logs any exception.</summary>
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
