/*
 * Draws a picture over the whole current target through the passes of a shader. Copy chooses the
 * material, compiles missing passes into an array in the shader's Uploaded, and draws one triangle
 * per pass. It doesn't bind the target, so the caller must set the frame buffer and viewport
 * first.
 */
using System;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>One pass of a shader that is applied to a whole image, for post-processing effects.</summary>
internal sealed class ImageProgram : GpuProgram
{
    private static readonly string s_vertex = Read("Image.vert");
    private static readonly string s_fragment = Read("Image.frag");
    private static readonly Shader s_plain = new("Copy", "uniform sampler2D _MainTex;\nvec4 Pass0() { return texture(_MainTex, uv); }");
    private static readonly Material s_copy = new(s_plain);
    /// <summary>
    /// Has no attributes, but OpenGL's core profile can't draw without a vertex array.
    /// </summary>
    private static readonly uint s_noCorners = Rlgl.LoadVertexArray();

    private readonly int[] _properties;
    private readonly int _upwards;

    private ImageProgram(Shader shader, int pass)
        : base($"{shader.File}, pass {pass}", s_vertex, $"{s_fragment}\n#line 1\n{shader.Source}\nvoid main() {{ shown = Pass{pass}(); }}")
    {
        _properties = PropertiesOf(shader);
        _upwards = Find("upwards");
    }

    public static void Copy(Texture picture, RenderTexture? target, Material? material, int pass)
    {
        if (material?.Shader is not { Passes: > 0 } shader)
        {
            material = s_copy;
            material.MainTexture = picture;
            shader = s_plain;
            pass = 0;
        }
        if (pass >= shader.Passes) return;
        var passes = (ImageProgram?[])(shader.Uploaded ??= new ImageProgram?[shader.Passes]);
        Rlgl.EnableVertexArray(s_noCorners);
        // These states stay off afterwards, so callers that need them must enable them again.
        Rlgl.DisableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        // A negative pass runs them all: with three passes, -1 draws 0, 1 and 2, while 2 draws
        // just the last.
        for (int i = Math.Max(pass, 0); i <= (pass < 0 ? shader.Passes - 1 : pass); i++)
        {
            ImageProgram program = passes[i] ??= new ImageProgram(shader, i);
            program.Use();
            Take(material, shader, program._properties);
            Set(program._upwards, target == null ? -1f : 1f);
            Rlgl.DrawVertexArray(0, 3);
        }
    }
}
