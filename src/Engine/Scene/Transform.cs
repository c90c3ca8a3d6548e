using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>What an object keeps when its parent changes.</summary>
public enum Keep
{
    /// <summary>Keeps the object's position, rotation and scale in the world.</summary>
    World,
    /// <summary>Keeps the object's local transform. The object takes on the parent's layer.</summary>
    Local,
    /// <summary>Keeps nothing: resets the object's local transform. The object takes on the parent's layer.</summary>
    Nothing,
}

/// <summary>
/// The position, rotation and scale of an object, and its parent and children. Coordinates are left-handed with y up: forward is +z, right
/// is +x. Yaw increases clockwise as seen from above; a positive pitch looks down.
/// </summary>
public sealed class Transform : Component
{
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _world;
    private Quaternion _worldRotation;

    // Whether the cached world matrix is valid. This implies that the matrices of all ancestors are valid, too.
    private bool _worldValid;

    // The Euler angles that were set last, and the resulting rotation. Stored because different angles can lead to the same rotation.
    private Vector3 _euler;
    private Quaternion _eulerRotation = Quaternion.Identity;

    // Only SceneObject creates transforms.
    internal Transform() { }

    public Transform? Parent { get; private set; }

    public IReadOnlyList<Transform> Children => ChildList;

    internal List<Transform> ChildList { get; } = [];

    private List<Transform> Siblings => Parent?.ChildList ?? World.Current.Roots;

    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            _position = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            _scale = value;
            Invalidate();
        }
    }

    /// <summary>The local Euler angles in degrees, applied in the order z, x, y. Returned in the range from 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => EulerOf(_rotation);
        set
        {
            LocalRotation = Rotations.FromEuler(value);
            _euler = value;
            _eulerRotation = _rotation;
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Vector3.Transform(value, Parent.WorldToLocal);
    }

    public Quaternion Rotation
    {
        get
        {
            Validate();
            return _worldRotation;
        }
        set => LocalRotation = Parent == null ? value : Quaternion.Conjugate(Parent.Rotation) * value;
    }

    /// <summary>Like <see cref="LocalEuler"/>, but in world space.</summary>
    public Vector3 Euler
    {
        get => EulerOf(Rotation);
        set
        {
            Rotation = Rotations.FromEuler(value);
            _euler = value;
            _eulerRotation = Rotation;
        }
    }

    /// <summary>The scale in world space, along the object's own axes.</summary>
    public Vector3 Scale
    {
        get
        {
            Matrix4x4 m = LocalToWorld;
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), Right),
                Vector3.Dot(new(m.M21, m.M22, m.M23), Up),
                Vector3.Dot(new(m.M31, m.M32, m.M33), Forward));
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Matrix4x4 LocalToWorld
    {
        get
        {
            Validate();
            return _world;
        }
    }

    /// <summary>The inverse of <see cref="LocalToWorld"/>, or all zeros if the object has a scale of 0.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse) ? inverse : default;

    public int SiblingIndex
    {
        get => Owner.InScene || Parent != null ? Siblings.IndexOf(this) : 0;
        set
        {
            if (!Owner.InScene && Parent == null) return;
            List<Transform> siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    /// <summary>Changes the object's parent. Null makes it a root object.</summary>
    public void SetParent(Transform? parent, Keep keep)
    {
        if (!parent.Exists()) parent = null;
        if (IsDestroyed || parent != null && (parent.IsBelow(this) || parent.Owner.InScene != Owner.InScene))
        {
            EngineLog.Write(LogKind.Error, $"\"{Name}\" can't move below \"{parent?.Name}\".", this);
            return;
        }
        if (parent == Parent && keep == Keep.World) return;
        Vector3 position = Position;
        Quaternion rotation = Rotation;
        Vector3 scale = Scale;
        if (parent != Parent)
        {
            Leave();
            Enter(parent);
            Invalidate();
        }
        if (keep == Keep.World)
        {
            Position = position;
            Rotation = rotation;
            Vector3 above = parent?.Scale ?? Vector3.One;
            LocalScale = new(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
        }
        else
        {
            if (keep == Keep.Nothing) Reset();
            if (parent != null) Owner.Layer = parent.Owner.Layer;
        }
        Owner.RefreshActivity();
    }

    /// <summary>Resets the local position, rotation and scale.</summary>
    public void Reset()
    {
        _position = Vector3.Zero;
        _scale = Vector3.One;
        LocalRotation = Quaternion.Identity;
    }

    /// <summary>Rotates the object so that its forward axis points to a position in the world.</summary>
    public void LookAt(Vector3 point, Vector3 up) => Rotation = Rotations.Look(point - Position, up);

    internal void CopyPlacement(Transform from)
    {
        _position = from._position;
        _scale = from._scale;
        _euler = from._euler;
        _eulerRotation = from._eulerRotation;
        LocalRotation = from._rotation;
    }

    internal void Enter(Transform? parent)
    {
        Parent = parent;
        if (parent != null || Owner.InScene) Siblings.Add(this);
    }

    internal void Leave()
    {
        if (Parent != null || Owner.InScene) Siblings.Remove(this);
        Parent = null;
    }

    // Destroying the transform destroys the whole object.
    private protected override void OnDestroying() => Owner.Destroy();

    internal bool IsBelow(Transform other)
    {
        for (Transform? t = this; t != null; t = t.Parent)
        {
            if (t == other) return true;
        }
        return false;
    }

    private Vector3 EulerOf(Quaternion rotation) =>
        rotation == _eulerRotation ? Rotations.Normalise(_euler) : Rotations.ToEuler(rotation);

    private void Invalidate()
    {
        if (!_worldValid) return;
        _worldValid = false;
        foreach (Transform child in ChildList) child.Invalidate();
    }

    private void Validate()
    {
        if (_worldValid) return;
        _world = Matrix4x4.CreateScale(_scale) * Matrix4x4.CreateFromQuaternion(_rotation);
        _world.Translation = _position;
        _worldRotation = _rotation;
        if (Parent != null)
        {
            Parent.Validate();
            _world *= Parent._world;
            _worldRotation = Parent._worldRotation * _rotation;
        }
        _worldValid = true;
    }

    private static float Ratio(float a, float b) => b == 0 ? 0 : a / b;
}
