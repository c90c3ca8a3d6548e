using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Light and shadow parameters of a rendered frame, as passed to shaders.</summary>
internal readonly struct Lighting
{
    private readonly uint _shadows;

    public Lighting(FrameList frame, uint shadows)
    {
        _shadows = shadows;
        if (frame.Sun is not { } sun)
        {
            Sky = Ground = Vector4.One;
            return;
        }
        ToSun = new Vector4(-sun.Transform.Forward, 0);
        Sun = Scaled(sun.Color, sun.Strength);
        Sky = Scaled(sun.Sky, sun.AmbientStrength);
        Ground = Scaled(sun.Ground, sun.AmbientStrength);
        if (frame.Shadows is not { } view) return;
        ToShadows = view.FromWorld;
        ShadowPixelSize = view.PixelSize;
        ShadowStrength = sun.ShadowStrength;
    }

    public Vector4 ToSun { get; }
    public Vector4 Sun { get; }
    public Vector4 Sky { get; }
    public Vector4 Ground { get; }
    public Matrix4x4 ToShadows { get; }

    /// <summary>The size of a pixel of the shadow map, in world units.</summary>
    public float ShadowPixelSize { get; }

    /// <summary>How dark shadows are, from 0 to 1. 0 if no object casts a shadow.</summary>
    public float ShadowStrength { get; }

    public void BindShadows(int slot)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(_shadows);
    }

    private static Vector4 Scaled(Color colour, float strength) => new Vector4(colour.R, colour.G, colour.B, 1) * strength;
}
