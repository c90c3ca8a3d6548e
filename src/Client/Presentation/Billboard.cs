using System.Numerics;
using Zorva.Engine;

namespace Game;

public enum Axis { Empty, X, Y, Z }

/// <summary>Turns its object toward the camera, either freely or only around a fixed axis.</summary>
public sealed class Billboard : Behaviour
{
    public static readonly Vector3[] AxisVec3 = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    public bool enable = true;
    /// <summary>The camera. If null, the main camera is used.</summary>
    public Camera? camera;
    /// <summary>The object's local axis that should point toward the camera.</summary>
    public Axis viewAxis;
    /// <summary>The world-space direction in which <see cref="regularAxis"/> always points.</summary>
    public Vector3 regular;
    /// <summary>The object's local axis around which it turns. If no axis is set, it turns freely.</summary>
    public Axis regularAxis;

    // Uses LateUpdate, because parent objects may still rotate during Update.
    protected override void OnLateUpdate()
    {
        if (!enable) return;
        if (!camera.Exists()) camera = Camera.Main;
        if (camera == null) return;
        if (viewAxis == Axis.Empty) viewAxis = Axis.X;
        if (regularAxis == viewAxis) regularAxis = Axis.Empty;
        Vector3 toCamera = -camera.Transform.Forward;
        Transform.Rotation = regularAxis == Axis.Empty
            ? Rotations.FromTo(AxisVec3[(int)viewAxis], toCamera)
            : Rotations.FromTo(AxisVec3[(int)regularAxis], regular) * Rotations.FromTo(AxisVec3[(int)viewAxis], Across(toCamera));
    }

    private Vector3 Across(Vector3 toCamera)
    {
        Vector3 across = Vector3.Cross(regular, Vector3.Cross(toCamera, regular));
        if (across == Vector3.Zero) across = Vector3.One;
        across[(int)regularAxis - 1] = 0;
        return across;
    }
}
