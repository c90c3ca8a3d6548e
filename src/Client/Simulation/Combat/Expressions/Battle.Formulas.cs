namespace Game;

public sealed partial class Battle
{
    /// <summary>The parameter values of the formula evaluated last, indexed by <see cref="ExpressionParamType"/>.</summary>
    internal readonly int[] formulaValues = new int[(int)ExpressionParamType.Count];
}
