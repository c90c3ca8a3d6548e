using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Draws what the cameras see.</summary>
internal sealed class SceneDrawer
{
    // Front faces are clockwise for the viewer, which the graphics card calls back faces.
    private const int CullFront = 0;

    private readonly ShadowMap _shadows = new();
    private readonly Shader _plain = new("Plain", "vec4 Surface() { return Lit(colour); }");

    public void Draw(FrameList frame, Vector2 size)
    {
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(CullFront);
        Rlgl.DisableColorBlend();
        if (frame.Shadows != null) _shadows.Draw(frame.Shadows);

        var light = new Lighting(frame, _shadows.Texture);
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        for (int i = 0; i < frame.Views.Count; i++)
        {
            // Some cameras only tell what lies where on the screen.
            if (frame.Views[i] is { Background: not null } or { Draws.Count: > 0 }) Draw(frame.Views[i], light);
        }
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
    }

    private void Draw(View view, in Lighting light)
    {
        Clear(view.Background);
        Shader? shader = null;
        Material? material = null;
        Mesh? mesh = null;
        SurfaceProgram program = null!;
        bool? receivesShadow = null;
        for (int i = 0; i < view.Draws.Count; i++)
        {
            ref readonly DrawCall call = ref view.Draws[i];
            if (material != call.Material)
            {
                material = call.Material;
                if (shader != (material.Shader ?? _plain))
                {
                    shader = material.Shader ?? _plain;
                    program = SurfaceProgram.Of(shader);
                    program.Begin(view, light);
                    SetState(shader);
                    receivesShadow = null;
                }
                program.Take(material);
            }
            if (receivesShadow != call.ReceivesShadow)
            {
                receivesShadow = call.ReceivesShadow;
                program.ReceiveShadows(call.ReceivesShadow, light);
            }
            if (mesh != call.Mesh)
            {
                mesh = call.Mesh;
                GpuMesh.Of(mesh).Use();
            }
            program.Place(call.World);
            (int first, int count) = mesh.Part(call.Part);
            Rlgl.DrawVertexArray(first, count);
        }
        Rlgl.EnableDepthMask();
    }

    private static void Clear(Color? background)
    {
        Rlgl.EnableDepthMask();
        if (background is { } colour)
        {
            uint bytes = Pixels.Pack(colour);
            Rlgl.ClearColor((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), 255);
        }
        else
        {
            Rlgl.ColorMask(false, false, false, false);
        }
        FrameBuffers.Clear();
        Rlgl.ColorMask(true, true, true, true);
    }

    private static void SetState(Shader shader)
    {
        if (shader.Blend == Blend.None) Rlgl.DisableColorBlend();
        else Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(shader.Blend == Blend.Add ? BlendMode.Additive : BlendMode.Alpha);
        if (shader.WritesDepth) Rlgl.EnableDepthMask();
        else Rlgl.DisableDepthMask();
        if (shader.BothSides) Rlgl.DisableBackfaceCulling();
        else Rlgl.EnableBackfaceCulling();
    }
}
