using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>How far the sun's light reaches, as a square picture of depths.</summary>
internal sealed class ShadowMap
{
    private readonly uint _frame = Rlgl.LoadFramebuffer();
    private readonly GpuProgram _program = new("Shadow", GpuProgram.Read("Shadow.vert"), GpuProgram.Read("Shadow.frag"));
    private readonly int _world, _viewProjection;

    public ShadowMap()
    {
        _world = _program.Find("world");
        _viewProjection = _program.Find("viewProjection");
        Texture = Rlgl.LoadTextureDepth(FrameList.ShadowPixels, FrameList.ShadowPixels, false);
        Rlgl.FramebufferAttach(_frame, Texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    public uint Texture { get; }

    public void Draw(View view)
    {
        Rlgl.EnableFramebuffer(_frame);
        Rlgl.Viewport(0, 0, FrameList.ShadowPixels, FrameList.ShadowPixels);
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
        _program.Use();
        Matrix4x4 viewProjection = view.FromWorld * view.Projection;
        GpuProgram.Set(_viewProjection, viewProjection);
        for (int i = 0; i < view.Draws.Count; i++)
        {
            ref readonly DrawCall call = ref view.Draws[i];
            GpuMesh.Of(call.Mesh).Use();
            GpuProgram.Set(_world, call.World);
            (int first, int count) = call.Mesh.Part(call.Part);
            Rlgl.DrawVertexArray(first, count);
        }
        Rlgl.DisableFramebuffer();
    }
}
