using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>A submesh to be drawn with a material.</summary>
public readonly record struct DrawCall(Mesh Mesh, int Part, Material Material, Matrix4x4 World, bool ReceivesShadow);

/// <summary>A camera's draw calls, sorted into their final order. The memory is reused in every frame.</summary>
public sealed class DrawQueue
{
    // The lowest render queue of materials that count as transparent. Their draw calls are sorted from back to front.
    private const int FirstOrderedQueue = 2500;

    // Opaque meshes wider than this, such as the ground, are drawn after smaller ones. Pixels that the smaller ones hide are then never
    // shaded.
    private const float Vast = 20;

    private DrawCall[] _calls = new DrawCall[64];
    private ulong[] _keys = new ulong[64];
    private int[] _order = new int[64];

    public int Count { get; private set; }

    public ref readonly DrawCall this[int index] => ref _calls[_order[index]];

    internal void Clear()
    {
        Array.Clear(_calls, 0, Count);
        Count = 0;
    }

    internal void Add(in DrawCall call, Renderer renderer, float distance)
    {
        if (Count == _calls.Length)
        {
            Array.Resize(ref _calls, Count * 2);
            Array.Resize(ref _keys, Count * 2);
            Array.Resize(ref _order, Count * 2);
        }
        _calls[Count] = call;
        _keys[Count] = call.Material.RenderQueue >= FirstOrderedQueue ? OrderedKey(call, renderer, distance) | (uint)(Count & 0x3FF) : OpaqueKey(call);
        _order[Count] = Count;
        Count++;
    }

    internal void Sort() => MemoryExtensions.Sort(_keys.AsSpan(0, Count), _order.AsSpan(0, Count));

    // Opaque draw calls are sorted by render queue, with vast meshes last, and then grouped by shader, material and mesh, to minimize state
    // changes.
    private static ulong OpaqueKey(in DrawCall call) =>
        (ulong)(uint)Math.Clamp(call.Material.RenderQueue, 0, 0x1FFF) << 50
        | (call.Mesh.Bounds.Size.X > Vast ? 1UL << 49 : 0)
        | (ulong)(uint)(RuntimeHelpers.GetHashCode(call.Material.Shader) & 0x1FF) << 40
        | (ulong)(uint)(RuntimeHelpers.GetHashCode(call.Material) & 0xFFFFF) << 20
        | (uint)(RuntimeHelpers.GetHashCode(call.Mesh) & 0xFFFFF);

    // Transparent draw calls are sorted by sorting layer, order and render queue, then from back to front. The lowest ten bits are left free
    // for the draw call's index, so that objects at equal distances keep their order and don't flicker.
    private static ulong OrderedKey(in DrawCall call, Renderer renderer, float distance) =>
        1UL << 63
        | (ulong)(uint)renderer.SortingLayerIndex << 60
        | (ulong)(uint)(Math.Clamp(renderer.SortingOrder, short.MinValue, short.MaxValue) - short.MinValue) << 44
        | (ulong)(uint)Math.Clamp(call.Material.RenderQueue, 0, 0x1FFF) << 31
        | (0x7FFFFFFF - BitConverter.SingleToUInt32Bits(Math.Max(0, distance))) & ~0x3FFU;
}
