/*
 * Looks up a scene object's children and components by name or type.
 */
using System;
using Zorva.Engine;

namespace Game;

public static class GameObjectExtension
{
    public static SceneObject? FindGameObject(this SceneObject go, string name) => go.Child(name);
    /// <summary>
    /// Null means that either the child or the component on it wasn't found.
    /// </summary>
    public static Component? FindComponentInChildren(this SceneObject go, string childName, Type t) => go.Child(childName)?.Get(t);
    public static Component? FindComponentInChildren(this SceneObject go, string childName, string t) => go.Child(childName)?.Get(t);
    public static Component GetOrAddComponent(this SceneObject go, Type t) => go.GetOrAdd(t);
}
