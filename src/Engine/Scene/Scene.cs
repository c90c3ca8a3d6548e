using System;

namespace Zorva.Engine;

/// <summary>The current scene. Lookups are case-sensitive and return null if nothing is found.</summary>
public static class Scene
{
    /// <summary>Finds an active object by name, or by a path like "Position/MVP".</summary>
    public static SceneObject? Find(string nameOrPath)
    {
        nameOrPath = nameOrPath.TrimStart('/');
        int slash = nameOrPath.IndexOf('/');
        if (slash < 0) return World.Current.Names.First(nameOrPath, includeInactive: false);
        foreach (SceneObject top in World.Current.Names[nameOrPath[..slash]])
        {
            if (top.ActiveInTree && top.Walk(nameOrPath.AsSpan(slash + 1), includeInactive: false) is { } found) return found;
        }
        return null;
    }

    /// <summary>Finds an object by name, active or not.</summary>
    public static SceneObject? FindAny(string name) => World.Current.Names.First(name, includeInactive: true);

    /// <summary>Finds the first active object with a tag.</summary>
    public static SceneObject? FindTag(string tag) => World.Current.Tags.First(tag, includeInactive: false);

    /// <summary>Loads the scene with this name, replacing the current one.</summary>
    public static void Load(string name)
    {
        if (Resources.FindScene(name) is { } content) Load(content);
    }

    /// <summary>
    /// Replaces the scene with copies of the children of <paramref name="content"/>. Objects that were passed to
    /// <see cref="Keep(SceneObject)"/> remain. Creation hooks are called after all copies have been made.
    /// </summary>
    public static void Load(SceneObject content)
    {
        World.Current.DestroyAll(butKept: true);
        SceneObject.CopyAll(content.Transform.ChildList, parent: null);
    }

    /// <summary>Detaches an object from its parent, and keeps it when another scene is loaded.</summary>
    public static void Keep(SceneObject o)
    {
        if (!o.Exists() || !o.InScene) return;
        o.Transform.SetParent(null, Engine.Keep.World);
        World.Current.Kept.Add(o);
    }
}
