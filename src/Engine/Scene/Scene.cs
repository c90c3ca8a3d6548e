using System;

namespace Zorva.Engine;

/// <summary>The objects that are in play. Look-ups compare exact characters and answer null for what is absent.</summary>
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

    /// <summary>Leaves the scene for that of another name.</summary>
    public static void Load(string name)
    {
        if (Resources.FindScene(name) is { } content) Load(content);
    }

    /// <summary>
    /// Destroys all objects but the kept ones, then copies what lies below the template's root. The hooks of the new
    /// objects run in the order of the template, once all of them exist.
    /// </summary>
    public static void Load(SceneObject content)
    {
        World.Current.DestroyAll(butKept: true);
        SceneObject.CopyAll(content.Transform.ChildList, parent: null);
    }

    /// <summary>Makes an object survive <see cref="Load(string)"/>, as a root of the scene.</summary>
    public static void Keep(SceneObject o)
    {
        if (!o.Exists() || !o.InScene) return;
        o.Transform.SetParent(null, Engine.Keep.World);
        World.Current.Kept.Add(o);
    }
}
