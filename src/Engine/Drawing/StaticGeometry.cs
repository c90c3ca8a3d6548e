/*
 * Gathers the standing mesh parts on each round and bakes those with the same material, ground
 * square and draw settings into one world-space mesh. A round is Begin, then Add for each
 * renderer, then End; the merged squares can be read after End. Each square holds the list its
 * mesh was built from and the list being collected, and End rebuilds the mesh only if the two
 * differ. Squares left without pieces are dropped.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zorva.Engine;

/// <summary>
/// Merges what stands still and shares a material into few large meshes, one for each square of the ground.
/// A square is merged anew only when something in it appears, disappears or changes.
/// </summary>
internal sealed class StaticGeometry
{
    private const float SquareSize = 16;

    private readonly Dictionary<Group, Square> _squares = [];
    private readonly List<Group> _empty = [];

    public Dictionary<Group, Square>.ValueCollection Squares => _squares.Values;

    public void Begin()
    {
        foreach (Square square in _squares.Values) square.Begin();
    }

    public void Add(MeshRenderer renderer, Mesh mesh)
    {
        Matrix4x4 world = renderer.Transform.LocalToWorld;
        for (int part = 0; part < renderer.SharedMaterials.Length; part++)
        {
            if (renderer.SharedMaterials[part] is not { } material) continue;
            // Floor keeps squares equally wide on both sides of zero: x = -5 gives -0.31 and so
            // square -1, while a plain cast would put it in square 0 together with x = 5. Only the
            // object's origin counts, so a mesh may reach beyond its square.
            var group = new Group(material, (int)MathF.Floor(world.M41 / SquareSize), (int)MathF.Floor(world.M43 / SquareSize),
                renderer.Owner.Layer, renderer.SortingLayerIndex, renderer.SortingOrder, renderer.CastsShadow, renderer.ReceivesShadow);
            // The reference points into the dictionary's storage, so nothing may be added to or
            // removed from _squares before the new square is written through it.
            ref Square? square = ref CollectionsMarshal.GetValueRefOrAddDefault(_squares, group, out _);
            (square ??= new Square()).Add(new Piece(renderer, mesh, part, world, mesh.Version));
        }
    }

    public void End()
    {
        foreach ((Group group, Square square) in _squares)
        {
            if (!square.End()) _empty.Add(group);
        }
        foreach (Group group in _empty) _squares.Remove(group);
        _empty.Clear();
    }

    /// <summary>
    /// One renderer's settings stand for the whole square, so whatever drawing distinguishes must
    /// be part of this key.
    /// </summary>
    internal readonly record struct Group(Material Material, int X, int Z, int Layer, int SortingLayer, int SortingOrder, bool CastsShadow, bool ReceivesShadow);

    /// <summary>
    /// Compared by value to detect changes: a different transform or mesh version is enough to
    /// cause a new merge.
    /// </summary>
    internal readonly record struct Piece(MeshRenderer Renderer, Mesh Mesh, int Part, Matrix4x4 World, int Version);

    internal sealed class Square
    {
        private List<Piece> _merged = [];
        private List<Piece> _pieces = [];

        public Mesh Mesh { get; } = new();

        /// <summary>Any of them: they are alike in all that drawing asks.</summary>
        public MeshRenderer Renderer => _merged[0].Renderer;

        /// <summary>
        /// Needs at least one merged piece, so it fails on a new square until End has run.
        /// </summary>
        public Material Material => Renderer.SharedMaterials[_merged[0].Part]!;

        public void Begin() => _pieces.Clear();

        public void Add(in Piece piece) => _pieces.Add(piece);

        /// <summary>False when nothing is left.</summary>
        public bool End()
        {
            // The comparison depends on order, so the same pieces added in another order are
            // merged again.
            if (CollectionsMarshal.AsSpan(_pieces).SequenceEqual(CollectionsMarshal.AsSpan(_merged))) return _merged.Count > 0;
            (_merged, _pieces) = (_pieces, _merged);
            Merge();
            return _merged.Count > 0;
        }

        private void Merge()
        {
            int count = 0;
            foreach (Piece piece in _merged) count += piece.Mesh.Part(piece.Part).Count;
            var vertices = new Vector3[count];
            var normals = new Vector3[count];
            var uv = new Vector2[count];
            var colours = new Color[count];
            var triangles = new int[count];
            int at = 0;
            foreach (Piece piece in _merged)
            {
                (int first, int corners) = piece.Mesh.Part(piece.Part);
                // A mirrored object would show its back faces: their corners go the other way round.
                bool mirrored = piece.World.GetDeterminant() < 0;
                Matrix4x4.Invert(piece.World, out Matrix4x4 inverse);
                // Normals need the inverse transpose to stay perpendicular under uneven scaling:
                // with x doubled, (1, 1, 0) becomes (0.5, 1, 0) before it is normalised.
                Matrix4x4 turn = Matrix4x4.Transpose(inverse);
                for (int i = first; i < first + corners; i++, at++)
                {
                    MeshCorner corner = piece.Mesh.Corner(i);
                    vertices[at] = Vector3.Transform(corner.Position, piece.World);
                    normals[at] = Vectors.Normalise(Vector3.TransformNormal(corner.Normal, turn));
                    uv[at] = corner.Uv;
                    colours[at] = corner.Color;
                    // Corners aren't shared, so indices simply count up; for mirrored pieces each
                    // triangle's first and last are swapped, turning 3, 4, 5 into 5, 4, 3.
                    triangles[at] = !mirrored ? at : (i - first) % 3 == 0 ? at + 2 : (i - first) % 3 == 2 ? at - 2 : at;
                }
            }
            (Mesh.Vertices, Mesh.Normals, Mesh.Uv, Mesh.Colors, Mesh.Triangles) = (vertices, normals, uv, colours, triangles);
        }
    }
}
