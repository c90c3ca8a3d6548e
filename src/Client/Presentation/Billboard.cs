using System.Numerics;
using Zorva.Engine;

namespace Game;

public enum Axis { Empty, X, Y, Z }

/// <summary>Turns its object towards the camera: freely, or only around an axis that stays where it is.</summary>
public sealed class Billboard : Behaviour
{
    public static readonly Vector3[] AxisVec3 = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    public bool enable = true;
    /// <summary>The main camera, if none is given.</summary>
    public Camera? camera;
    /// <summary>The side of the object that the camera is to see.</summary>
    public Axis viewAxis;
    /// <summary>The direction in the world that <see cref="regularAxis"/> keeps.</summary>
    public Vector3 regular;
    public Axis regularAxis;

    // Late, for whatever carries the object has turned by then.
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
