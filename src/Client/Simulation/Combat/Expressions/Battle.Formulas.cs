namespace Game;

public sealed partial class Battle
{
    /// <summary>The parameter values of the most recently evaluated formula, indexed by <see cref="ExpressionParamType"/>.</summary>
    internal readonly int[] formulaValues = new int[(int)ExpressionParamType.Count];
}
