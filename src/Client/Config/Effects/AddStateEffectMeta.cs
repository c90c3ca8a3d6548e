/*
 * Configures an effect that adds states, parsed from the same row by EffectStateMeta.ReadList.
 */
using System.Collections.Generic;

namespace Game;

public sealed class AddStateEffectMeta : EffectMeta
{
    public List<EffectStateMeta> states = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        states = EffectStateMeta.ReadList(row);
    }
}
