namespace Game;

/// <summary>Shows a summon. Nothing hovers over it.</summary>
public class SummonView : RoleView
{
    public new Summon owner => (Summon)base.owner;
    public new SummonModel model => (SummonModel)base.model;

    public override void initUI() { }
    public override void initTopStar() { }

    // Its pool keeps the picture.
    public override void Destroy() { }
}
