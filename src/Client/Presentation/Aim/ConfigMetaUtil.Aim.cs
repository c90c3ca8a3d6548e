namespace Game;

public static partial class ConfigMetaUtil
{
    // Scale factors for aiming indicators that grow while the skill's button is held. holdTime is in logic frames.
    public static float Op_Radius(OpMeta meta, int holdTime) => Scale(meta.nodeRadius, holdTime);
    public static float Op_Width(OpMeta meta, int holdTime) => Scale(meta.nodeWidth, holdTime);
    public static float Op_Height(OpMeta meta, int holdTime) => Scale(meta.nodeHeight, holdTime);
    public static float Op_RangeMin(OpMeta meta, int holdTime) => Scale(meta.nodeRangeMin, holdTime);
    public static float Op_RangeMax(OpMeta meta, int holdTime) => Scale(meta.nodeRangeMax, holdTime);

    private static float Scale(ExpressionNode? formula, int holdTime) =>
        formula == null ? 1 : ExpressionManager.DoExpression_HoldTime(formula, holdTime) / 100f;
}
