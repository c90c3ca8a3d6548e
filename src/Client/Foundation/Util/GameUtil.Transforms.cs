/*
 * Sets the position, rotation and scale of scene objects from plain numbers. Methods with Local in
 * their name work relative to the parent, the others in world coordinates. Methods for a single
 * axis read the current vector, change one component and assign the whole vector back. Those
 * ending in _Add change the current value by an amount, so repeated calls accumulate, while the
 * rest replace it.
 */
using System.Numerics;
using Zorva.Engine;

namespace Game;

// These methods are for scripts, where it is cheaper and easier to pass numbers than to create a vector.
public static partial class GameUtil
{
    public static void SetLocalPosition(SceneObject go, float x, float y, float z) => go.Transform.LocalPosition = new(x, y, z);
    public static void SetLocalPositionZero(SceneObject go) => go.Transform.LocalPosition = Vector3.Zero;
    /// <summary>
    /// The with expression creates a changed copy, which must be assigned back to move the object.
    /// With x = 9, (1, 2, 3) becomes (9, 2, 3).
    /// </summary>
    public static void SetLocalPositionX(SceneObject go, float x) => go.Transform.LocalPosition = go.Transform.LocalPosition with { X = x };
    public static void SetLocalPositionY(SceneObject go, float y) => go.Transform.LocalPosition = go.Transform.LocalPosition with { Y = y };
    public static void SetLocalPositionZ(SceneObject go, float z) => go.Transform.LocalPosition = go.Transform.LocalPosition with { Z = z };
    /// <summary>
    /// The amount is an offset per call and isn't scaled by time. Adding 0.5 turns (1, 2, 3) into
    /// (1.5, 2, 3), and a negative amount moves the object back.
    /// </summary>
    public static void SetLocalPositionX_Add(SceneObject go, float xAdd) => go.Transform.LocalPosition += new Vector3(xAdd, 0, 0);
    public static void SetLocalPositionY_Add(SceneObject go, float yAdd) => go.Transform.LocalPosition += new Vector3(0, yAdd, 0);
    public static void SetLocalPositionZ_Add(SceneObject go, float zAdd) => go.Transform.LocalPosition += new Vector3(0, 0, zAdd);
    /// <summary>
    /// Converts the simulation's fixed-point position to floats, which only views may use.
    /// </summary>
    public static void SetLocalPositionFixVec3(SceneObject go, FixVec3 v3) => go.Transform.LocalPosition = v3.toVector3();

    public static void SetPosition(SceneObject go, float x, float y, float z) => go.Transform.Position = new(x, y, z);
    public static void SetPositionZero(SceneObject go) => go.Transform.Position = Vector3.Zero;
    /// <summary>
    /// Keeps the world y and z. Under a rotated parent, this can change more than one component of
    /// the local position.
    /// </summary>
    public static void SetPositionX(SceneObject go, float x) => go.Transform.Position = go.Transform.Position with { X = x };
    public static void SetPositionY(SceneObject go, float y) => go.Transform.Position = go.Transform.Position with { Y = y };
    public static void SetPositionZ(SceneObject go, float z) => go.Transform.Position = go.Transform.Position with { Z = z };
    public static void SetPositionX_Add(SceneObject go, float xAdd) => go.Transform.Position += new Vector3(xAdd, 0, 0);
    public static void SetPositionY_Add(SceneObject go, float yAdd) => go.Transform.Position += new Vector3(0, yAdd, 0);
    public static void SetPositionZ_Add(SceneObject go, float zAdd) => go.Transform.Position += new Vector3(0, 0, zAdd);
    /// <summary>
    /// Takes the simulation's vector as a world position. Use SetLocalPositionFixVec3 if it is
    /// relative to the parent.
    /// </summary>
    public static void SetPositionFixVec3(SceneObject go, FixVec3 v3) => go.Transform.Position = v3.toVector3();

    /// <summary>
    /// The four numbers are the components of a quaternion, not angles, and are passed on without
    /// being normalized here. For angles, use SetLocalEulerAngles.
    /// </summary>
    public static void SetLocalRotation(SceneObject go, float x, float y, float z, float w) => go.Transform.LocalRotation = new(x, y, z, w);
    /// <summary>
    /// Copies the rotation relative to the parent. If the two parents are turned differently, the
    /// objects still face different ways in the world.
    /// </summary>
    public static void SetLocalRotationByGO(SceneObject go, SceneObject goFrom) => go.Transform.LocalRotation = goFrom.Transform.LocalRotation;
    /// <summary>
    /// The numbers are a direction to look in, not angles. To choose the up direction as well, use
    /// SetLocalLookRotationF_U.
    /// </summary>
    public static void SetLocalLookRotation(SceneObject go, float x, float y, float z) => go.Transform.LocalRotation = Rotations.Look(new(x, y, z));

    /// <summary>
    /// Turns the object toward the direction (xF, yF, zF), with (xU, yU, zU) as its up direction. Both are relative to the parent.
    /// </summary>
    public static void SetLocalLookRotationF_U(SceneObject go, float xF, float yF, float zF, float xU, float yU, float zU) =>
        go.Transform.LocalRotation = Rotations.Look(new(xF, yF, zF), new(xU, yU, zU));

    /// <summary>
    /// Takes quaternion components like SetLocalRotation, but in world coordinates, so the parent's
    /// rotation isn't added on top.
    /// </summary>
    public static void SetRotation(SceneObject go, float x, float y, float z, float w) => go.Transform.Rotation = new(x, y, z, w);
    public static void SetLookRotation(SceneObject go, float x, float y, float z) => go.Transform.Rotation = Rotations.Look(new(x, y, z));

    /// <summary>
    /// Turns the object toward the direction (xF, yF, zF), with (xU, yU, zU) as its up direction. Both are in world coordinates.
    /// </summary>
    public static void SetLookRotationF_U(SceneObject go, float xF, float yF, float zF, float xU, float yU, float zU) =>
        go.Transform.Rotation = Rotations.Look(new(xF, yF, zF), new(xU, yU, zU));

    public static void SetLocalEulerAngles(SceneObject go, float x, float y, float z) => go.Transform.LocalEuler = new(x, y, z);
    public static void SetLocalEulerAnglesZero(SceneObject go) => go.Transform.LocalEuler = Vector3.Zero;
    /// <summary>
    /// The other two angles are the ones that the transform reports at this moment.
    /// </summary>
    public static void SetLocalEulerAnglesX(SceneObject go, float x) => go.Transform.LocalEuler = go.Transform.LocalEuler with { X = x };
    public static void SetLocalEulerAnglesY(SceneObject go, float y) => go.Transform.LocalEuler = go.Transform.LocalEuler with { Y = y };
    public static void SetLocalEulerAnglesZ(SceneObject go, float z) => go.Transform.LocalEuler = go.Transform.LocalEuler with { Z = z };
    /// <summary>
    /// The sum isn't wrapped here: adding 20 to an angle of 350 assigns 370.
    /// </summary>
    public static void SetLocalEulerAnglesX_Add(SceneObject go, float xAdd) => go.Transform.LocalEuler += new Vector3(xAdd, 0, 0);
    public static void SetLocalEulerAnglesY_Add(SceneObject go, float yAdd) => go.Transform.LocalEuler += new Vector3(0, yAdd, 0);
    public static void SetLocalEulerAnglesZ_Add(SceneObject go, float zAdd) => go.Transform.LocalEuler += new Vector3(0, 0, zAdd);

    public static void SetEulerAngles(SceneObject go, float x, float y, float z) => go.Transform.Euler = new(x, y, z);
    public static void SetEulerAnglesZero(SceneObject go) => go.Transform.Euler = Vector3.Zero;
    public static void SetEulerAnglesX(SceneObject go, float x) => go.Transform.Euler = go.Transform.Euler with { X = x };
    public static void SetEulerAnglesY(SceneObject go, float y) => go.Transform.Euler = go.Transform.Euler with { Y = y };
    public static void SetEulerAnglesZ(SceneObject go, float z) => go.Transform.Euler = go.Transform.Euler with { Z = z };
    /// <summary>
    /// Changes one of three combined angles. If the others aren't zero, this needn't equal a turn
    /// around the world's x axis.
    /// </summary>
    public static void SetEulerAnglesX_Add(SceneObject go, float xAdd) => go.Transform.Euler += new Vector3(xAdd, 0, 0);
    public static void SetEulerAnglesY_Add(SceneObject go, float yAdd) => go.Transform.Euler += new Vector3(0, yAdd, 0);
    public static void SetEulerAnglesZ_Add(SceneObject go, float zAdd) => go.Transform.Euler += new Vector3(0, 0, zAdd);

    public static void SetLocalScale(SceneObject go, float x, float y, float z) => go.Transform.LocalScale = new(x, y, z);
    /// <summary>
    /// The neutral scale is 1 on each axis, not 0, which would shrink the object to a point.
    /// </summary>
    public static void SetLocalScaleOne(SceneObject go) => go.Transform.LocalScale = Vector3.One;
    /// <summary>
    /// Changing a single axis stretches the object: with x = 2, a scale of (1, 1, 1) becomes (2, 1,
    /// 1).
    /// </summary>
    public static void SetLocalScaleX(SceneObject go, float x) => go.Transform.LocalScale = go.Transform.LocalScale with { X = x };
    public static void SetLocalScaleY(SceneObject go, float y) => go.Transform.LocalScale = go.Transform.LocalScale with { Y = y };
    public static void SetLocalScaleZ(SceneObject go, float z) => go.Transform.LocalScale = go.Transform.LocalScale with { Z = z };
}
