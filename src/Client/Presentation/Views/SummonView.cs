using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Shows a summon.</summary>
public class SummonView : RoleView
{
    /// <summary>Without a template there is nothing to see but its effects.</summary>
    protected override SceneObject? NewPicture() =>
        owner.config.metaSkin?.path_summons_prefabs.GetValueOrDefault(owner.NameCfg) is { } path
            ? GameUtil.InstantiateFromAssetName(path)
            : new SceneObject(owner.name);
}
