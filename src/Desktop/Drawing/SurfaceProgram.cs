/*
 * Compiles a surface shader once, keeps the result in the shader's Uploaded field and passes it
 * the values needed for drawing. Begin activates the program and sets what is common to a view:
 * camera, light, shadows and time. Take, Place and ReceiveShadows then set the values that differ
 * between draws, and they rely on Begin having made this program the active one.
 */
using System.Numerics;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A surface shader from the game's content. It is compiled together with the code that all surface shaders share.</summary>
internal sealed class SurfaceProgram : GpuProgram
{
    /// <summary>
    /// The texture unit of the shadow map. The sampler uniform and BindShadows must both get this
    /// number, or the shader would read another texture.
    /// </summary>
    private const int ShadowSlot = 7;

    private static readonly string s_vertex = Read("Surface.vert");
    private static readonly string s_fragment = Read("Surface.frag");

    private readonly Shader _shader;
    private readonly int[] _properties;
    private readonly int _world, _viewProjection, _toShadows, _toSun, _sunColour, _skyColour, _groundColour, _shadows, _shadowPixels, _shadowPixelSize, _shadowStrength, _seconds;

    private SurfaceProgram(Shader shader)
        : base(shader.File, s_vertex, $"{s_fragment}\n#line 1\n{shader.Source}\nvoid main() {{ shown = Surface(); }}")
    {
        _shader = shader;
        _properties = PropertiesOf(shader);
        _world = Find("world");
        _viewProjection = Find("viewProjection");
        _toShadows = Find("toShadows");
        _toSun = Find("toSun");
        _sunColour = Find("sunColour");
        _skyColour = Find("skyColour");
        _groundColour = Find("groundColour");
        _shadows = Find("shadows");
        _shadowPixels = Find("shadowPixels");
        _shadowPixelSize = Find("shadowPixelSize");
        _shadowStrength = Find("shadowStrength");
        _seconds = Find("seconds");
    }

    public static SurfaceProgram Of(Shader shader) => (SurfaceProgram)(shader.Uploaded ??= new SurfaceProgram(shader));

    /// <summary>
    /// Doesn't set the world matrix or the shadow strength. These uniforms keep their previous
    /// values until Place and ReceiveShadows are called.
    /// </summary>
    public void Begin(in Matrix4x4 viewProjection, in Lighting light)
    {
        Use();
        Set(_viewProjection, viewProjection);
        Set(_toShadows, light.ToShadows);
        Set(_toSun, light.ToSun);
        Set(_sunColour, light.Sun);
        Set(_skyColour, light.Sky);
        Set(_groundColour, light.Ground);
        Set(_shadows, ShadowSlot);
        Set(_shadowPixels, (float)ShadowView.Pixels);
        Set(_shadowPixelSize, light.ShadowPixelSize);
        Set(_seconds, Time.Now);
        light.BindShadows(ShadowSlot);
    }

    public void Take(Material material) => Take(material, _shader, _properties);

    public void Place(in Matrix4x4 world) => Set(_world, world);

    /// <summary>
    /// A strength of 0 stands for a surface without shadows, so the same program serves both cases.
    /// </summary>
    public void ReceiveShadows(bool receives, in Lighting light) => Set(_shadowStrength, receives ? light.ShadowStrength : 0f);
}
