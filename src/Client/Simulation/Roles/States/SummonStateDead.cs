namespace Game;

/// <summary>A summon's death, which removes it from the battle until it is summoned again.</summary>
public sealed class SummonStateDead : RoleStateDead
{
    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroySummon((Summon)role);
    }
}
