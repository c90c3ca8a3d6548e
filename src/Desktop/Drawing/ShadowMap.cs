/*
 * Draws shadow casters depth-only, seen from the view's direction, and offers the finished depths
 * through Texture. Each call of the public Draw first brings the static depths in _all up to date,
 * then draws the moving casters over them and records the rectangles they may have touched. The
 * next call reads those rectangles to know what to restore, so _covered links one frame to the
 * next.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Renders the sun's shadows into square depth textures.</summary>
internal sealed class ShadowMap
{
    private readonly GpuProgram _program = new("Shadow", GpuProgram.Read("Shadow.vert"), GpuProgram.Read("Shadow.frag"));
    private readonly int _world, _viewProjection;

    // Two shadow maps: _still contains only static objects, and _all contains moving ones as well. To erase the old shadows of moving
    // objects, their areas are copied from _still to _all in each rendered frame. So static objects rarely have to be drawn again.
    private readonly uint _still, _all;
    /// <summary>
    /// Rectangles of _all that the previous frame's moving casters may have changed. Right and Top
    /// are exclusive.
    /// </summary>
    private readonly List<(int Left, int Bottom, int Right, int Top)> _covered = [];
    /// <summary>
    /// Only compared for inequality. It starts at 0, so the first call draws the static casters if
    /// the view's Version is anything else.
    /// </summary>
    private int _version;

    public ShadowMap()
    {
        _world = _program.Find("world");
        _viewProjection = _program.Find("viewProjection");
        (_still, _) = LoadBuffer();
        (_all, Texture) = LoadBuffer();
    }

    public uint Texture { get; }

    public void Draw(ShadowView view)
    {
        Rlgl.Viewport(0, 0, ShadowView.Pixels, ShadowView.Pixels);
        // OpenGL ignores both clearing and drawing of depths while depth writes are off.
        Rlgl.EnableDepthMask();
        _program.Use();
        GpuProgram.Set(_viewProjection, view.FromWorld);
        if (_version != view.Version)
        {
            _version = view.Version;
            Rlgl.EnableFramebuffer(_still);
            FrameBuffers.Clear();
            Draw(view.Still);
            // Copying the whole map also wipes out old moving shadows, so _covered isn't needed in
            // this branch.
            FrameBuffers.Copy(_still, _all, 0, 0, ShadowView.Pixels, ShadowView.Pixels, FrameBuffers.Depths);
        }
        else
        {
            foreach ((int left, int bottom, int right, int top) in _covered) FrameBuffers.Copy(_still, _all, left, bottom, right, top, FrameBuffers.Depths);
        }
        _covered.Clear();
        Rlgl.EnableFramebuffer(_all);
        Draw(view.Moving);
        for (int i = 0; i < view.Moving.Count; i++) Cover(view, view.Moving[i]);
        // The viewport keeps the size of the shadow map, so the caller has to set its own before
        // drawing to the screen.
        Rlgl.DisableFramebuffer();
    }

    private static (uint Buffer, uint Texture) LoadBuffer()
    {
        // The argument false requests a texture instead of a renderbuffer, because shaders have to
        // sample the depths.
        uint buffer = Rlgl.LoadFramebuffer(), texture = Rlgl.LoadTextureDepth(ShadowView.Pixels, ShadowView.Pixels, false);
        Rlgl.FramebufferAttach(buffer, texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        return (buffer, texture);
    }

    private void Draw(IReadOnlyList<ShadowCaster> casters)
    {
        for (int i = 0; i < casters.Count; i++)
        {
            ShadowCaster caster = casters[i];
            GpuMesh.Of(caster.Mesh).Use();
            GpuProgram.Set(_world, caster.World);
            (int first, int count) = caster.Mesh.Part(caster.Part);
            Rlgl.DrawVertexArray(first, count);
        }
    }

    private void Cover(ShadowView view, in ShadowCaster caster)
    {
        // Transform doesn't divide by w, so this position is right only for a parallel projection.
        Vector3 centre = Vector3.Transform(caster.Centre, view.FromWorld);
        float x = (centre.X + 1) / 2 * ShadowView.Pixels, y = (centre.Y + 1) / 2 * ShadowView.Pixels, radius = caster.Radius / view.PixelSize;
        // With a centre at 100.5 and a radius of 10, the edges 90.5 and 110.5 become 90 and 111. A
        // caster outside the map is clamped to a strip one pixel wide at its border, so no
        // rectangle is empty or out of range.
        _covered.Add((Pixel(x - radius), Pixel(y - radius), Pixel(x + radius) + 1, Pixel(y + radius) + 1));

        static int Pixel(float at) => (int)Math.Clamp(at, 0, ShadowView.Pixels - 1);
    }
}
