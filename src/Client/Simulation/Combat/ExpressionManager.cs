namespace Game;

/// <summary>Knows the values that formulas in the tables may use.</summary>
public static class ExpressionManager
{
    public static void Init() { }
}
