/*
 * Builds one mesh by walking a tree of parsed lines. For each line, the private Read takes the
 * options from a ShapeWords, then emits the shape once per copy and descends into the lines below
 * with that copy's transform and colour. Shape itself emits nothing: it checks the dimensions and
 * returns a delegate, which Read runs after setting the placement and colours on the shared mesh
 * builder.
 */
using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Creates a mesh from simple 3D shapes. A line consists of a shape with its dimensions, followed by options in any order. Shapes below
/// another shape or a "group" inherit its transform and colour. "repeat 5 0 0 0.4" creates a row of 5 copies, each offset by (0, 0, 0.4);
/// "around 6" arranges 6 copies in a circle around the vertical axis.
/// <code>
/// cylinder 0.5 1.2 sides 12 at 0 1 0 turn 0 45 0 scale 1 1 0.5 colour wood
/// </code>
/// </summary>
internal sealed class ShapeReader(AssetFile file)
{
    // A sphere has about sides² / 2 faces, so large numbers would use up all memory.
    private const int MaxSides = 360;

    /// <summary>
    /// Only used to suggest a name for a misspelled shape. The switch in Shape decides what is
    /// valid, so a new shape belongs in both.
    /// </summary>
    private static readonly string[] s_shapes = ["group", "box", "wedge", "plane", "sector", "cylinder", "cone", "sphere", "star", "lathe", "prism"];

    private readonly MeshBuilder _mesh = new();

    public Mesh Read(ContentLine lines)
    {
        foreach (ContentLine line in lines.Below) Read(line, Matrix4x4.Identity, "FFFFFF");
        return _mesh.ToMesh();
    }

    private void Read(ContentLine line, in Matrix4x4 above, string colour)
    {
        ShapeWords words = new(line);
        colour = words.Colour ?? colour;
        // Applied from left to right: "scale 2 at 0 1 0" takes the point (1, 0, 0) to (2, 1, 0),
        // as the offset isn't scaled.
        Matrix4x4 own = Matrix4x4.CreateScale(new Vector3(words.Take("scale", 1, 1, 1)))
            * Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(new(words.Take("turn", 0, 0, 0))))
            * Matrix4x4.CreateTranslation(new Vector3(words.Take("at", 0, 0, 0)));
        // A lone number fills all four values: "repeat 3" makes 3 copies, each offset by (3, 3,
        // 3). With 0, neither the shape nor the lines below it are read into the mesh.
        float[] row = words.Take("repeat", 1, 0, 0, 0);
        float around = words.Take("around", 1)[0];
        Action<MeshBuilder> shape = Shape(line, words);
        // Must follow Shape, which takes further options such as "taper"; any option not taken by
        // now is an error.
        words.CheckAllTaken();
        for (int i = 0; i < row[0]; i++)
        {
            Matrix4x4 inRow = own * Matrix4x4.CreateTranslation(new Vector3(row[1], row[2], row[3]) * i);
            for (int k = 0; k < around; k++)
            {
                // The rotation comes after "at", so "at 2 0 0 around 4" puts copies at 0, 90, 180
                // and 270 degrees on a circle of radius 2.
                Matrix4x4 placement = inRow * Matrix4x4.CreateRotationY(float.Tau * k / around) * above;
                (_mesh.Placement, _mesh.Sides, _mesh.Top) = (placement, file.Colour(line, colour), file.TopColour(line, colour));
                shape(_mesh);
                // Runs for each copy, so a row of 5 below a circle of 6 gives 30 shapes.
                foreach (ContentLine below in line.Below) Read(below, placement, colour);
            }
        }
    }

    private static Action<MeshBuilder> Shape(ContentLine line, ShapeWords words)
    {
        float taper = words.Take("taper", 1)[0];
        // The cast drops fractions before the range check: 12.9 becomes 12, and 0.5 becomes 0 and
        // is rejected.
        int sides = (int)words.Take("sides", 10)[0];
        if (sides is < 1 or > MaxSides) throw line.Error($"\"sides\" must be from 1 to {MaxSides}");
        float[] size;
        Vector2[] points;
        switch (line.Key)
        {
            case "group":
                return _ => { };
            case "box":
                size = words.Sizes(3, "width, height and depth");
                return mesh => Shapes.Box(mesh, size[0], size[1], size[2], taper);
            case "wedge":
                size = words.Sizes(3, "width, height and depth");
                return mesh => Shapes.Wedge(mesh, size[0], size[1], size[2]);
            case "plane":
                size = words.Sizes(2, "width and depth");
                return mesh => Shapes.Plane(mesh, size[0], size[1]);
            case "sector":
                size = words.Sizes(3, "radius, inner radius and degrees");
                return mesh => Shapes.Sector(mesh, sides, size[0], size[1], size[2]);
            case "cylinder":
                size = words.Sizes(2, "radius and height");
                // "cylinder 0.5 1.2 taper 0.5" runs from radius 0.5 at height 0 to radius 0.25 at
                // height 1.2.
                return mesh => Shapes.Lathe(mesh, sides, new(size[0], 0), new(size[0] * taper, size[1]));
            case "cone":
                size = words.Sizes(2, "radius and height");
                return mesh => Shapes.Lathe(mesh, sides, new(size[0], 0), new(0, size[1]));
            case "sphere":
                size = words.Sizes(1, "a radius");
                return mesh => Shapes.Sphere(mesh, sides, size[0]);
            case "star":
                size = words.Sizes(2, "radius and thickness");
                return mesh => Shapes.Star(mesh, 5, size[0], size[0] * 0.5f, size[1]);
            case "lathe":
                points = words.Points(2, "pairs of radius and height");
                return mesh => Shapes.Lathe(mesh, sides, points);
            case "prism":
                points = words.Points(3, "at least three pairs of x and z");
                // An option, because all plain numbers of a prism are read as points.
                float height = words.Take("height", 0)[0];
                return mesh => Shapes.Prism(mesh, height, taper, points);
            default:
                throw line.Error($"unknown shape \"{line.Key}\"{NearestName.Offer(line.Key, s_shapes)}");
        }
    }
}
