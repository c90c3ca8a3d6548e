using System;
using System.Collections.Generic;

namespace Zorva.Engine;

// Lookups are case-sensitive. If nothing is found, they return null without logging an error.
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

    /// <summary>Finds a component by its class name, with or without the namespace.</summary>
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

    /// <summary>Returns all components of a type on this object and its descendants, in depth-first order.</summary>
    public IEnumerable<T> Below<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        Below(found, includeInactive);
        return found;
    }

    /// <summary>Like <see cref="Below{T}(bool)"/>, but appends the components to an existing list.</summary>
    public void Below<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInTree) return;
        foreach (Component component in _components)
        {
            if (component is T match) found.Add(match);
        }
        foreach (Transform child in Transform.ChildList) child.Owner.Below(found, includeInactive);
    }

    /// <summary>Returns the first component of a type on this object or its descendants, or null.</summary>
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

    /// <summary>Finds a child by name, or a deeper descendant by a path like "a/b". Includes inactive ones.</summary>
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

    /// <summary>Returns the object's full path: the names of all its ancestors and its own.</summary>
    public string GetPath(string separator = "/") => Parent == null ? _name : Parent.GetPath(separator) + separator + _name;

    /// <summary>Finds an object by name in this subtree, in depth-first order.</summary>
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
