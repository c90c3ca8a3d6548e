/*
 * Adds a list of tags to a state that can stack on a role.
 */
using System.Collections.Generic;

namespace Game;

public sealed class EffectTagStateMeta : StackingStateMeta
{
    public List<string> tags = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        tags = row.Texts("tags");
    }
}
