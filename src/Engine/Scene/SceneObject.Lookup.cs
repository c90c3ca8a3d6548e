using System;
using System.Collections.Generic;

namespace Zorva.Engine;

// Look-ups compare names by their exact characters, and answer null for what is absent without a word in the log.
public sealed partial class SceneObject
{
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T found) return found;
        }
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (Component component in _components)
        {
            if (type.IsInstanceOfType(component)) return component;
        }
        return null;
    }

    /// <summary>Finds a component by the name of its type, with or without the namespace.</summary>
    public Component? Get(string typeName)
    {
        foreach (Component component in _components)
        {
            Type type = component.GetType();
            if (type.Name == typeName || type.FullName == typeName) return component;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public Component GetOrAdd(Type type) => Get(type) ?? Add(type);

    /// <summary>The components of a type on this object and below it: itself first, then depth first.</summary>
    public IEnumerable<T> Below<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        Below(found, includeInactive);
        return found;
    }

    /// <summary>As <see cref="Below{T}(bool)"/>, added to the caller's list.</summary>
    public void Below<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree) return;
        foreach (Component component in _components)
        {
            if (component is T match) found.Add(match);
        }
        foreach (Transform child in Transform.ChildList) child.Owner.Below(found, includeInactive);
    }

    /// <summary>The first component of a type on this object or below it.</summary>
    public T? First<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree) return null;
        if (Get<T>() is { } own) return own;
        foreach (Transform child in Transform.ChildList)
        {
            if (child.Owner.First<T>(includeInactive) is { } found) return found;
        }
        return null;
    }

    /// <summary>Finds a direct child by name, or one further down by a path like "a/b". Inactive ones too.</summary>
    public SceneObject? Child(string nameOrPath) => Walk(nameOrPath, includeInactive: true);

    internal SceneObject? Walk(ReadOnlySpan<char> path, bool includeInactive)
    {
        int slash = path.IndexOf('/');
        ReadOnlySpan<char> name = slash < 0 ? path : path[..slash];
        foreach (Transform child in Transform.ChildList)
        {
            SceneObject owner = child.Owner;
            if (!name.SequenceEqual(owner._name) || !(includeInactive || owner.ActiveInTree)) continue;
            SceneObject? found = slash < 0 ? owner : owner.Walk(path[(slash + 1)..], includeInactive);
            if (found != null) return found;
        }
        return null;
    }

    /// <summary>The names from the top of the scene down to this object.</summary>
    public string GetPath(string separator = "/") => Parent == null ? _name : Parent.GetPath(separator) + separator + _name;

    /// <summary>Finds an object by name in this subtree: itself first, then depth first.</summary>
    public SceneObject? FindDeep(string name, bool includeInactive)
    {
        if (!includeInactive && !ActiveInTree) return null;
        if (_name == name) return this;
        foreach (Transform child in Transform.ChildList)
        {
            if (child.Owner.FindDeep(name, includeInactive) is { } found) return found;
        }
        return null;
    }
}
