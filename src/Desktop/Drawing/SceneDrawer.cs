using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Renders the scene for all cameras.</summary>
internal sealed class SceneDrawer
{
    // The engine's winding order is the opposite of OpenGL's. So to skip the engine's back faces, OpenGL must cull front faces.
    private const int CullFront = 0, CullBack = 1;

    private readonly ShadowMap _shadows = new();
    private readonly Shader _plain = new("Plain", "vec4 Surface() { return Lit(colour); }");

    /// <param name="window">Size of the window, in pixels.</param>
    /// <param name="covers">Whether to clear the whole window first, so that no part of the previous frame remains visible.</param>
    public void Draw(FrameList frame, Vector2 window, bool covers)
    {
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        if (frame.Shadows != null)
        {
            Cull(CullFront);
            _shadows.Draw(frame.Shadows);
        }
        var light = new Lighting(frame, _shadows.Texture);

        // Draw the render textures first. They are drawn in the window's frame buffer and then copied from there. If this happened later,
        // it would overwrite the window's content.
        for (int i = 0; i < frame.Views.Count; i++)
        {
            if (frame.Views[i] is { Target: { } target } view) DrawPicture(view, light, window, target.Width, target.Height);
        }
        for (int i = 0; i < frame.Views.Count; i++)
        {
            View view = frame.Views[i];
            // Skip cameras with a render texture, because they were drawn above. Also skip cameras with neither a background nor draw
            // calls, because they are only used to convert coordinates.
            if (view.Target != null || view is { Background: null, Draws.Count: 0 }) continue;
            if (covers && view.Background == null) Clear(Color.Black);
            covers = false;
            if (view.HasEffects)
            {
                DrawPicture(view, light, window, (int)window.X, (int)window.Y);
                continue;
            }
            Rlgl.Viewport(0, 0, (int)window.X, (int)window.Y);
            Cull(CullFront);
            Draw(view, light, view.FromWorld * view.Projection);
        }
        if (covers) Clear(Color.Black);
        Rlgl.Viewport(0, 0, (int)window.X, (int)window.Y);
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
    }

    private void DrawPicture(View view, in Lighting light, Vector2 window, int width, int height)
    {
        RenderTexture picture = view.HasEffects ? RenderTexture.Take(width, height, 16, view.Target?.Format ?? RenderFormat.Color) : view.Target!;
        uint buffer = GpuRenderTexture.Of(picture).Buffer;
        // Only the window's frame buffer supports antialiasing. So images that fit into it are rendered there, and then copied.
        bool isSmooth = width <= window.X && height <= window.Y && picture.Format == RenderFormat.Color;
        if (!isSmooth) Rlgl.EnableFramebuffer(buffer);
        Rlgl.Viewport(0, 0, width, height);
        // Render upside down, because the engine's textures start with the top row, but OpenGL's with the bottom one. This swaps front and
        // back faces, so the other side is culled here.
        Cull(CullBack);
        Draw(view, light, view.FromWorld * view.Projection * Matrix4x4.CreateScale(1, -1, 1));
        if (isSmooth) FrameBuffers.Copy(FrameBuffers.Window, buffer, 0, 0, width, height, FrameBuffers.Colours);
        Rlgl.DisableFramebuffer();
        if (!view.HasEffects) return;
        view.Finish(picture);
        Rlgl.EnableDepthTest();
    }

    private static void Cull(int faces)
    {
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(faces);
    }

    private void Draw(View view, in Lighting light, in Matrix4x4 viewProjection)
    {
        Clear(view.Background);
        // Don't write alpha values to render textures. Otherwise, they would become transparent wherever a transparent object is drawn.
        Rlgl.ColorMask(true, true, true, view is { Target: null, HasEffects: false });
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
                    program.Begin(viewProjection, light);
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
        FrameBuffers.SmoothEdges(true);
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(true, true, true, true);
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
        FrameBuffers.SmoothEdges(!shader.FadesOut);
    }
}
