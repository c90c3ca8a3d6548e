namespace Game;

/// <summary>The names of the components that move items and bullets.</summary>
public static class ComponentManager
{
    /// <summary>The component names, indexed by <see cref="ComponentType"/>.</summary>
    public static readonly string[] s_nameComponents =
    [
        "CatchComponent", "FoodBornComponent", "FoodDropComponent", "StarBornComponent", "StarDropComponent", "BulletShiftMoveComponent", "BulletCurveMoveComponent",
    ];

    public static string GetComponentName(ComponentType type) => s_nameComponents[(int)type];
}
