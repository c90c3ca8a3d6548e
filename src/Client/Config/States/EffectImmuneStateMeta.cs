using System.Collections.Generic;

namespace Game;

public sealed class EffectImmuneStateMeta : StackingStateMeta
{
    public string? stateType;
    /// <summary>Tags of the states to which the role is immune.</summary>
    public List<string> listStateTags = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        stateType = row.Text("stateType");
        listStateTags = row.Texts("states");
    }
}
