/*
 * Loads small shapes written in the content text format and checks the meshes that come out. Read
 * puts a shape into a temporary prefab and returns its mesh; the tests then measure volume,
 * balance triangle edges and count vertex colours. Rounded makes corner positions comparable, so
 * that triangles which don't share vertex indices still count as neighbours.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class ShapeTests
{
    /// <summary>
    /// Volumes follow from the polygon, not the ideal round shape: a cylinder of radius 1 with 4
    /// sides has a square base of area 2, so height 1 gives 2.
    /// </summary>
    [Theory]
    [InlineData("box 1 2 3", 6)]
    [InlineData("box 1 1 1 taper 0.5", 1.75f / 3)]
    [InlineData("box 1 1 1 scale -1 1 1", 1)]
    [InlineData("box 1 1 1 repeat 4 0 0 2", 4)]
    [InlineData("box 1 1 1 at 3 0 0 around 5", 5)]
    [InlineData("wedge 1 1 1", 0.5f)]
    [InlineData("prism 0 0 0 1 1 0 height 2", 1)]
    [InlineData("cylinder 1 1 sides 4", 2)]
    [InlineData("cone 1 3 sides 4", 2)]
    [InlineData("sphere 1 sides 4", 4f / 3)]
    [InlineData("lathe 1 0 2 1 0 1 sides 4", 14f / 3)]
    [InlineData("star 1 1", 0.4898f)]
    [InlineData("group scale 2\n        box 1 1 1", 8)]
    public void Solid_shapes_have_no_gaps_and_all_faces_point_outwards(string shape, float volume)
    {
        Mesh mesh = Read(shape);
        Dictionary<(Vector3, Vector3), int> edges = [];
        float measured = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            Vector3[] corners = [.. mesh.Triangles.AsSpan(i, 3).ToArray().Select(index => mesh.Vertices[index])];
            // In a left-handed system with clockwise front faces, the volume is positive if all faces point outwards.
            measured += Vector3.Dot(corners[0], Vector3.Cross(corners[1], corners[2])) / 6;
            for (int k = 0; k < 3; k++)
            {
                (Vector3 from, Vector3 to) = (Rounded(corners[k]), Rounded(corners[(k + 1) % 3]));
                // A closed surface passes each edge once in each direction, which sums to 0; a gap
                // leaves 1 and -1.
                edges[(from, to)] = edges.GetValueOrDefault((from, to)) + 1;
                edges[(to, from)] = edges.GetValueOrDefault((to, from)) - 1;
            }
        }
        Assert.All(edges.Values, balance => Assert.Equal(0, balance));
        Assert.Equal(volume, measured, 0.001f);
    }

    [Theory]
    [InlineData("block", "FF")]
    [InlineData("block/80", "80")]
    public void The_top_face_of_a_shape_can_have_its_own_colour(string name, string alpha)
    {
        Mesh mesh = Read("box 1 1 1 colour " + name);
        // Each of the 6 faces has 4 vertices of its own, so the top takes 4 of the 24 colours.
        Assert.Equal(4, mesh.Colors.Count(colour => colour == Color.Parse("8F8AA0" + alpha)));
        Assert.Equal(20, mesh.Colors.Count(colour => colour == Color.Parse("6B6678" + alpha)));
    }

    private static Mesh Read(string shape)
    {
        using ContentFolder content = new(
            ("Art/Game.colours", "block 6B6678\nblock.top 8F8AA0"),
            ("a.prefab", "MeshRenderer\n  Mesh\n    " + shape));
        return Resources.Load<SceneObject>("a")!.Get<MeshRenderer>()!.Mesh!;
    }

    /// <summary>
    /// Adding 0 turns negative zero into positive zero.
    /// </summary>
    private static Vector3 Rounded(Vector3 v) => new(float.Round(v.X, 3) + 0f, float.Round(v.Y, 3) + 0f, float.Round(v.Z, 3) + 0f);
}
