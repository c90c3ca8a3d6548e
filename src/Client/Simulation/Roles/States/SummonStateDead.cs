namespace Game;

/// <summary>A summon's death: at its end it waits outside the battle until its owner calls it again.</summary>
public sealed class SummonStateDead : RoleStateDead
{
    public new SummonModel model = null!;
    public new Summon role = null!;

    public override void Init(WorldObjectModel model)
    {
        this.model = (SummonModel)model;
        role = this.model.owner;
        base.Init(model);
    }

    // Only players see how long they have to wait.
    protected override void deadUpdate(int second, bool isReviveOpen, bool isReviveClose) { }

    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroySummon(role);
    }

    protected override void reviveStart() { }
}
