using System;
using Zorva.Engine;

namespace Game;

public static class TransformExtension
{
    /// <summary>Finds a child by name, or a deeper descendant by a path like "a/b".</summary>
    public static SceneObject? FindGameObject(this Transform trans, string name) => trans.Owner.Child(name);
    public static Component? FindComponentInChildren(this Transform trans, string childName, Type t) => trans.Owner.Child(childName)?.Get(t);
    public static Component? FindComponentInChildren(this Transform trans, string childName, string t) => trans.Owner.Child(childName)?.Get(t);
}
