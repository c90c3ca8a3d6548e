using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Common operations on scene objects, for scripts. Methods that find nothing return null. Despite their names, those ending in "WithLog"
/// don't log anything.
/// </summary>
public static class GameObjectExtensions
{
    public static float GetLocalScaleX(this SceneObject self) => self.Transform.LocalScale.X;
    public static float GetLocalScaleY(this SceneObject self) => self.Transform.LocalScale.Y;
    public static float GetLocalScaleZ(this SceneObject self) => self.Transform.LocalScale.Z;
    public static void SetLocalScale(this SceneObject self, Vector3 v) => self.Transform.LocalScale = v;

    public static Vector3 GetLocalPosition(this SceneObject self) => self.Transform.LocalPosition;
    public static float GetLocalPositionX(this SceneObject self) => self.Transform.LocalPosition.X;
    public static void SetLocalPosition(this SceneObject self, float x, float y, float z) => self.Transform.LocalPosition = new(x, y, z);
    public static void SetLocalPosition(this SceneObject self, Vector3 v) => self.Transform.LocalPosition = v;
    public static void SetLocalPositionX(this SceneObject self, float x) => self.Transform.LocalPosition = self.Transform.LocalPosition with { X = x };
    public static void SetLocalPositionY(this SceneObject self, float y) => self.Transform.LocalPosition = self.Transform.LocalPosition with { Y = y };

    public static Vector3 GetPosition(this SceneObject self) => self.Transform.Position;
    public static float GetPositionX(this SceneObject self) => self.Transform.Position.X;
    public static float GetPositionY(this SceneObject self) => self.Transform.Position.Y;
    public static float GetPositionZ(this SceneObject self) => self.Transform.Position.Z;

    public static void SetLocalEulerAngle(this SceneObject self, Vector3 v) => self.Transform.LocalEuler = v;
    public static void SetEulerAngleX(this SceneObject self, float value) => self.Transform.Euler = self.Transform.Euler with { X = value };
    public static void SetEulerAngleY(this SceneObject self, float value) => self.Transform.Euler = self.Transform.Euler with { Y = value };
    public static void SetEulerAngleZ(this SceneObject self, float value) => self.Transform.Euler = self.Transform.Euler with { Z = value };
    public static void LookAt(this SceneObject self, Vector3 worldPosition, Vector3 worldUp) => self.Transform.LookAt(worldPosition, worldUp);

    public static T? GetComponentWithLog<T>(this SceneObject self) where T : class => self.Get<T>();

    /// <summary>Finds a component on the object or its active descendants.</summary>
    public static T? GetComponentInChildrenWithLog<T>(this SceneObject self) where T : class => self.First<T>();

    public static T SafeGetComponent<T>(this SceneObject self) where T : Component, new() => self.GetOrAdd<T>();
    public static Component SafeGetComponent(this SceneObject self, Type type) => self.GetOrAdd(type);

    /// <summary>Finds a child by name, or a deeper descendant by a path like "a/b".</summary>
    public static SceneObject? FindGameObjectWithLog(this SceneObject self, string name) => self.Child(name);
    public static SceneObject? GetChild(this SceneObject self, string name) => self.Child(name);

    public static SceneObject? FindDeep(this SceneObject self, string name, bool includeInactive) => self.FindDeep(name, includeInactive);
    public static SceneObject? FindDeepWithLog(this SceneObject self, string name, bool includeInactive) => self.FindDeep(name, includeInactive);

    public static SceneObject? FindDeepNoCase(this SceneObject self, string name, bool includeInactive) =>
        FindDeep(self, includeInactive, name.ToLower(CultureInfo.CurrentCulture), static (own, wanted) => own == wanted);

    public static SceneObject? FindDeepNoCaseContain(this SceneObject self, string name, bool includeInactive) =>
        FindDeep(self, includeInactive, name.ToLower(CultureInfo.CurrentCulture), static (own, wanted) => own.Contains(wanted, StringComparison.Ordinal));

    private static SceneObject? FindDeep(SceneObject self, bool includeInactive, string lowerName, Func<string, string, bool> matches)
    {
        if (!includeInactive && !self.ActiveInTree) return null;
        if (matches(self.Name.ToLower(CultureInfo.CurrentCulture), lowerName)) return self;
        foreach (Transform child in self.Transform.Children)
        {
            if (FindDeep(child.Owner, includeInactive, lowerName, matches) is { } found) return found;
        }
        return null;
    }

    public static Transform? GetParent(this SceneObject self) => self.Transform.Parent;
    public static Transform? GetParent(this Component self) => self.Transform.Parent;

    /// <summary>
    /// Changes the parent, but keeps the object's position in the world. If the parent is null, the object becomes a root object.
    /// </summary>
    public static void SetParent(this SceneObject self, SceneObject? parent) => self.Transform.SetParent(parent?.Transform, Keep.World);

    /// <summary>Changes the parent, but keeps the local transform. The object gets the parent's layer.</summary>
    public static void SafeSetParent(this SceneObject self, SceneObject parent) => self.Transform.SetParent(parent.Transform, Keep.Local);
    public static void SafeSetParent(this SceneObject self, Component parent) => self.SafeSetParent(parent.Owner);

    /// <summary>Changes the parent and resets the local transform. The object gets the parent's layer.</summary>
    public static void AttachToParent(this SceneObject self, SceneObject parent) => self.Transform.SetParent(parent.Transform, Keep.Nothing);

    /// <summary>
    /// Finds an active descendant by name, or creates a child with this name. If <paramref name="self"/> is null, searches the whole scene.
    /// A new object doesn't get its parent's layer.
    /// </summary>
    public static SceneObject GetOrCreateChild(this SceneObject? self, string name) =>
        (self.Exists() ? self.FindDeep(name, false) : Scene.Find(name)) ?? new(name, self);

    public static bool HasChild(this SceneObject self) => self.Transform.HasChild();

    public static bool IsIdentity(this SceneObject self) =>
        Vectors.AlmostEqual(self.Transform.LocalPosition, Vector3.Zero)
        && Vectors.AlmostEqual(self.Transform.LocalEuler, Vector3.Zero)
        && Vectors.AlmostEqual(self.Transform.LocalScale, Vector3.One);

    public static bool IsChildNameUnique(this SceneObject self)
    {
        HashSet<string> names = [];
        return self.Transform.Children.All(child => names.Add(child.Name));
    }
}
