namespace Game;

/// <summary>A summon's death: at its end it waits outside the battle until its owner calls it again.</summary>
public sealed class SummonStateDead : RoleStateDead
{
    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroySummon((Summon)role);
    }
}
