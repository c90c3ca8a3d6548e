using System;
using System.Globalization;
using QVEngine.LuaType;

namespace Game;

/// <summary>A kind of condition: what a row of it asks about. One object of each kind serves all rows and battles.</summary>
public abstract class Condition
{
    /// <summary>Gives the numbers that the row's operation compares.</summary>
    /// <returns>False when the row can't be judged; then it doesn't hold, whatever its operation.</returns>
    public abstract bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2);

    /// <summary>Whether rows of this kind may compare like that.</summary>
    public virtual bool Knows(ConditionMeta cm, OperationType op) => op != OperationType.Count;

    protected static bool IsNumber(ReadOnlySpan<char> text, out int number) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    /// <summary>Tells once what is wrong with a row.</summary>
    protected static void Report(ConditionMeta cm, string problem, string text)
    {
        if (GameUtil.IsFirstFault(cm)) GameUtil.LogError(problem + text, GameUtil.CHANNEL_SKILL, true);
    }
}
