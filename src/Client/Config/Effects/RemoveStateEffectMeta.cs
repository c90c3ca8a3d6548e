using System.Collections.Generic;

namespace Game;

public sealed class RemoveStateEffectMeta : EffectMeta
{
    public List<string> stateType = [];
    /// <summary>The numbers of <see cref="stateType"/>.</summary>
    public List<EffectStateType> stateTypeEnum = [];
    public List<string> stateTags = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        stateType = row.Texts("stateType");
        stateTags = row.Texts("stateTags");
        stateTypeEnum = stateType.ConvertAll(number => int.TryParse(number, out int type) ? (EffectStateType)type : throw row.Wrong("stateType", "a list of numbers, each as a text"));
    }
}
