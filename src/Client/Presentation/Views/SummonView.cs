namespace Game;

/// <summary>The view of a summoned creature. It has no status display and no star above its head.</summary>
public class SummonView : RoleView
{
    public new Summon owner => (Summon)base.owner;
    public new SummonModel model => (SummonModel)base.model;

    public override void initUI() { }
    public override void initTopStar() { }

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }
}
