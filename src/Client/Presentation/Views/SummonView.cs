using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Shows a summon. Nothing hovers over it.</summary>
public class SummonView : RoleView
{
    public new Summon owner => (Summon)base.owner;
    public new SummonModel model => (SummonModel)base.model;

    /// <summary>Without a template there is nothing to see but its effects.</summary>
    protected override SceneObject? NewPicture() =>
        owner.config.metaSkin?.path_summons_prefabs.GetValueOrDefault(owner.NameCfg) is { } path
            ? GameUtil.InstantiateFromAssetName(path)
            : new SceneObject(owner.name);

    public override void initUI() { }
    public override void initTopStar() { }

    // Its pool keeps the picture.
    public override void Destroy() { }
}
