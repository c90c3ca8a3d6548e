namespace Game;

public sealed partial class Battle
{
    /// <summary>What the names in the last formula stood for, by <see cref="ExpressionParamType"/>.</summary>
    internal readonly int[] formulaValues = new int[(int)ExpressionParamType.Count];
}
