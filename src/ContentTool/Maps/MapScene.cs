using System;
using System.Globalization;
using System.Linq;
using System.Numerics;
using System.Text;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>An object in the scene, and the space that it occupies. Lengths are in hundredths of a unit.</summary>
internal readonly record struct Thing(string Name, Area Area, int Height);

/// <summary>
/// Builds the visible part of a map as a template. It contains the ground, and copies of the templates in Prefab/Environment.
/// </summary>
internal sealed class MapScene
{
    /// <summary>The material of the ground.</summary>
    public const string Material = "Art/Material/Solid.mat";

    private readonly StringBuilder _ground = new();
    private readonly StringBuilder _water = new();
    private readonly StringBuilder _things = new();
    private int _count;

    public string Text => $"""
        MeshRenderer
          SharedMaterials {Material}
          Static yes
          CastsShadow no
          Mesh
        {_ground}{Rivers}{_things}
        """;

    private string Rivers => _water.Length == 0 ? "" : $"""
        object Rivers
          MeshRenderer
            SharedMaterials Art/Material/Environment/Water.mat
            Static yes
            CastsShadow no
            Mesh
        {_water}
        """;

    public static bool Has(string template) => Resources.Load<SceneObject>(PathOf(template)) != null;

    /// <summary>Adds a shape to the ground.</summary>
    public void Paint(FormattableString shape) => _ground.Append("    ").AppendLine(FormattableString.Invariant(shape));

    public void Paint(Area area, string colour, float height) => _ground.Append("    ").AppendLine(Plane(area, colour, height));

    /// <summary>Adds an area of water. Water is a separate mesh, because its surface is animated.</summary>
    public void PaintWater(Area area, float height) => _water.Append("      ").AppendLine(Plane(area, "water", height));

    private static string Plane(Area area, string colour, float height) =>
        FormattableString.Invariant($"plane {Units(area.Width)} {Units(area.Depth)} at {Units(area.X1 + area.X2) / 2} {height} {Units(area.Z1 + area.Z2) / 2} colour {colour}");

    /// <summary>Adds a copy of a template at the position given in a line of the map file.</summary>
    /// <param name="size">The size to which the copy is scaled, in hundredths of a unit, or null to keep the template's size.</param>
    /// <param name="more">Additional lines for the copy's definition.</param>
    public Thing Put(MapRow row, string template, (int Width, int Depth)? size = null, params ReadOnlySpan<string> more)
    {
        (int x, int z) = row.Place();
        int turn = row.Number("turn", 0) + (row.IsOpposite ? 180 : 0);
        Vector3 scale = Vector3.One, own = Measure(row, template, Turn(turn)).Size;
        if (own == Vector3.Zero) throw new ContentException(Resources.Find(PathOf(template)).First(), 0, "needs a MeshRenderer with a Mesh, which defines its size on a map");
        if (size is { } wanted)
        {
            scale = new(Units(wanted.Width) / own.X, 1, Units(wanted.Depth) / own.Z);
            if (turn % 180 != 0) scale = new(scale.Z, 1, scale.X);
        }
        return Put(row, template, x, z, turn, scale, more);
    }

    public Thing Put(MapRow row, string template, int x, int z, int turn, Vector3 scale, params ReadOnlySpan<string> more)
    {
        Bounds room = Measure(row, template, Matrix4x4.CreateScale(scale) * Turn(turn) * Matrix4x4.CreateTranslation(Units(x), 0, Units(z)));
        string name = $"{template}_{++_count}";
        Add(name, template, x, z, turn, scale, more);
        return new(name, new(Hundredths(room.Min.X), Hundredths(room.Min.Z), Hundredths(room.Max.X), Hundredths(room.Max.Z)), Hundredths(room.Max.Y));
    }

    /// <summary>Adds a copy of a template under a fixed name, so that the game can find it.</summary>
    public void Add(string name, string template, int x, int z, int turn, Vector3 scale, params ReadOnlySpan<string> more)
    {
        _things.AppendLine($"object {name}").AppendLine($"  from {PathOf(template)}");
        _things.AppendLine(CultureInfo.InvariantCulture, $"  at {Units(x)} 0 {Units(z)}");
        if (turn % 360 != 0) _things.AppendLine(CultureInfo.InvariantCulture, $"  turn 0 {turn % 360} 0");
        if (scale != Vector3.One) _things.AppendLine(CultureInfo.InvariantCulture, $"  scale {scale.X} {scale.Y} {scale.Z}");
        foreach (string line in more) _things.AppendLine("  " + line);
    }

    private static string PathOf(string template) => $"Prefab/Environment/{template}.prefab";

    private static Bounds Measure(MapRow row, string template, Matrix4x4 placement)
    {
        SceneObject look = Resources.Load<SceneObject>(PathOf(template)) ?? throw row.Error($"template {PathOf(template)} not found{Resources.Offer(PathOf(template))}");
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (MeshRenderer renderer in look.Below<MeshRenderer>().Where(renderer => renderer.Mesh != null))
        {
            Matrix4x4 whole = renderer.Transform.LocalToWorld * placement;
            foreach (Vector3 corner in renderer.Mesh!.Vertices.Select(vertex => Vector3.Transform(vertex, whole)))
            {
                min = Vector3.Min(min, corner);
                max = Vector3.Max(max, corner);
            }
        }
        // Templates without a mesh, such as smoke, have no size.
        return min.X <= max.X ? new(min, max) : new(placement.Translation, placement.Translation);
    }

    private static Matrix4x4 Turn(int degrees) => Matrix4x4.CreateRotationY(degrees * MathF.PI / 180);

    public static float Units(int hundredths) => hundredths / 100f;

    private static int Hundredths(float units) => (int)MathF.Round(units * 100);
}
