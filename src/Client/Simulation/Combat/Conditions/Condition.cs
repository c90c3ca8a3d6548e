using System;
using System.Globalization;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Base class for the conditions that config tables can use. Conditions are stateless, so there is only one instance of each type.
/// </summary>
public abstract class Condition
{
    /// <summary>Determines the two numbers that the condition's operator compares.</summary>
    /// <returns>False if the condition can't be evaluated. It then counts as not met, regardless of the operator.</returns>
    public abstract bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2);

    /// <summary>
    /// Returns whether this type of condition supports an operator. <see cref="OperationType.Count"/> stands for an unknown operator.
    /// </summary>
    public virtual bool Knows(ConditionMeta cm, OperationType op) => op != OperationType.Count;

    protected static bool IsNumber(ReadOnlySpan<char> text, out int number) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    /// <summary>Logs that a condition is configured incorrectly. Only the first error of each condition is logged.</summary>
    protected static void Report(ConditionMeta cm, string problem, string text)
    {
        if (GameUtil.IsFirstFault(cm)) GameUtil.LogError(problem + text, GameUtil.CHANNEL_SKILL, true);
    }
}
