/*
 * Configures which states to remove, selected by type or by tag. Read keeps the types as text and
 * also converts them to enum values.
 */
using System.Collections.Generic;

namespace Game;

public sealed class RemoveStateEffectMeta : EffectMeta
{
    public List<string> stateType = [];
    /// <summary>The state types in <see cref="stateType"/>, converted from numeric strings to enum values.</summary>
    public List<EffectStateType> stateTypeEnum = [];
    public List<string> stateTags = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        stateType = row.Texts("stateType");
        stateTags = row.Texts("stateTags");
        foreach (string number in stateType)
        {
            // Only text that parses as an integer is added: "3" becomes (EffectStateType)3, while
            // "abc" goes to Refuse.
            if (int.TryParse(number, out int type)) stateTypeEnum.Add((EffectStateType)type);
            else row.Refuse("stateType", "a list of numbers as strings", number);
        }
    }
}
