/*
 * Reads and changes the transform, active state and children of the scene object that a component
 * belongs to, keeping no state of its own. Position, scale and parenting go straight to the
 * component's Transform, while world angles, the active state and deep searches go through its
 * Owner. Setters for only some axes read the current vector, replace those axes and write it back
 * whole. Except for SetActive, the methods need a component that isn't null.
 */
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Lets components use the methods of <see cref="GameObjectExtensions"/> directly. Each call acts on the component's scene object.
/// </summary>
public static class ComponentExtensions
{
    /// <summary>
    /// A null parent is passed on as a null transform, which makes the object a root object. Its
    /// place in the world stays the same, so its local position may change.
    /// </summary>
    public static void SetParent(this Component self, Component? parent) => self.Transform.SetParent(parent?.Transform, Keep.World);
    public static void SetParent(this Component self, SceneObject? parent) => self.Transform.SetParent(parent?.Transform, Keep.World);

    public static float GetLocalScaleY(this Component self) => self.Transform.LocalScale.Y;
    public static void SetLocalScale(this Component self, Vector2 v) => self.SetLocalScale(v.X, v.Y);
    /// <summary>
    /// Keeps Z: with a scale of (1, 1, 3), passing 2 and 2 gives (2, 2, 3).
    /// </summary>
    public static void SetLocalScale(this Component self, float x, float y) => self.Transform.LocalScale = self.Transform.LocalScale with { X = x, Y = y };
    public static void SetLocalScale(this Component self, Vector3 v) => self.Transform.LocalScale = v;
    public static void SetLocalScale(this Component self, float x, float y, float z) => self.Transform.LocalScale = new(x, y, z);

    public static Vector3 GetLocalPosition(this Component self) => self.Transform.LocalPosition;
    public static float GetLocalPositionX(this Component self) => self.Transform.LocalPosition.X;
    /// <summary>
    /// The argument's type decides what happens to Z: a Vector2 leaves it alone, a Vector3 replaces
    /// it.
    /// </summary>
    public static void SetLocalPosition(this Component self, Vector2 v) => self.SetLocalPosition(v.X, v.Y);
    public static void SetLocalPosition(this Component self, float x, float y) => self.Transform.LocalPosition = self.Transform.LocalPosition with { X = x, Y = y };
    public static void SetLocalPosition(this Component self, Vector3 v) => self.Transform.LocalPosition = v;
    public static void SetLocalPosition(this Component self, float x, float y, float z) => self.Transform.LocalPosition = new(x, y, z);

    public static Vector3 GetPosition(this Component self) => self.Transform.Position;
    public static float GetPositionZ(this Component self) => self.Transform.Position.Z;
    /// <summary>
    /// Position returns a copy of a struct, so the changed vector must be assigned back to move the
    /// object.
    /// </summary>
    public static void SetPositionX(this Component self, float value) => self.Transform.Position = self.Transform.Position with { X = value };
    public static void SetPositionY(this Component self, float value) => self.Transform.Position = self.Transform.Position with { Y = value };
    public static void SetPositionZ(this Component self, float value) => self.Transform.Position = self.Transform.Position with { Z = value };

    public static void SetEulerAngleX(this Component self, float value) => self.Owner.SetEulerAngleX(value);
    public static void SetEulerAngleY(this Component self, float value) => self.Owner.SetEulerAngleY(value);
    public static void SetEulerAngleZ(this Component self, float value) => self.Owner.SetEulerAngleZ(value);
    /// <summary>
    /// Changes the angle relative to the parent, unlike the three setters above, which change world
    /// angles.
    /// </summary>
    public static void SetLocalEulerAngleX(this Component self, float x) => self.Transform.LocalEuler = self.Transform.LocalEuler with { X = x };

    /// <summary>Shows or hides the component's object. Does nothing if the component is null or destroyed.</summary>
    public static void SetActive(this Component? self, bool value)
    {
        // The owner is read only once the component is known to exist, and is then checked itself.
        if (self.Exists() && self.Owner.Exists()) self.Owner.Active = value;
    }

    /// <summary>
    /// Has no existence check, so use SetActive where the component may be null or destroyed.
    /// </summary>
    public static void SafeActive(this Component self) => self.Owner.Active = true;
    public static void SafeDeactive(this Component self) => self.Owner.Active = false;

    /// <summary>
    /// Inactive children count too, but deeper descendants aren't counted separately.
    /// </summary>
    public static bool HasChild(this Component self) => self.Transform.Children.Count > 0;

    public static SceneObject? FindDeep(this Component self, string name, bool includeInactive) => self.Owner.FindDeep(name, includeInactive);
    public static SceneObject? FindDeepWithLog(this Component self, string name, bool includeInactive) => self.Owner.FindDeep(name, includeInactive);
}
