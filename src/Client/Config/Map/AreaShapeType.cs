namespace Game;

public enum AreaShapeType
{
    /// <summary>A circle.</summary>
    Sphere = 0,

    /// <summary>An axis-aligned rectangle, given by its half extents.</summary>
    Rect = 1,
}
