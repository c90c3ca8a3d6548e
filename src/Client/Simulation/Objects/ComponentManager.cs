namespace Game;

/// <summary>What the components of objects are called. An object has one of a name.</summary>
public static class ComponentManager
{
    /// <summary>By <see cref="ComponentType"/>.</summary>
    public static readonly string[] s_nameComponents =
    [
        "CatchComponent", "FoodBornComponent", "FoodDropComponent", "StarBornComponent", "StarDropComponent", "BulletShiftMoveComponent", "BulletCurveMoveComponent",
    ];

    public static string GetComponentName(ComponentType type) => s_nameComponents[(int)type];
}
