namespace Game;

/// <summary>The dead state of a summon. When it ends, the summon is removed from the battle until it is summoned again.</summary>
public sealed class SummonStateDead : RoleStateDead
{
    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroySummon((Summon)role);
    }
}
