namespace Game;

/// <summary>The view of a summon. There is neither a status display nor a star above its head.</summary>
public class SummonView : RoleView
{
    public new Summon owner => (Summon)base.owner;
    public new SummonModel model => (SummonModel)base.model;

    public override void initUI() { }
    public override void initTopStar() { }

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }
}
