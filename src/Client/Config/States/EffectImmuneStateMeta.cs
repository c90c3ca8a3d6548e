using System.Collections.Generic;

namespace Game;

public sealed class EffectImmuneStateMeta : StackingStateMeta
{
    public string? stateType;
    /// <summary>The states that can't be put on the role meanwhile.</summary>
    public List<string> listStateTags = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        stateType = row.Text("stateType");
        listStateTags = row.Texts("states");
    }
}
