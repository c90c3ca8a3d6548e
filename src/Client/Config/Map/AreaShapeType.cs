namespace Game;

public enum AreaShapeType
{
    /// <summary>A circle.</summary>
    Sphere = 0,

    /// <summary>A rectangle along the axes, given by its half extents.</summary>
    Rect = 1,
}
