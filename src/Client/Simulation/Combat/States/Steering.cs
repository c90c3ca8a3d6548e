namespace Game;

/// <summary>What a role can't do while something else steers it.</summary>
internal static class Steering
{
    public static void Let(RoleModel model, bool value)
    {
        model.EnableReceiveLeftJoystickOperation = value;
        model.EnableFood = value;
        model.EnableStar = value;
        model.EnableSkill = value;
    }
}
