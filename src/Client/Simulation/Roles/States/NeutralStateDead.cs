namespace Game;

/// <summary>The death of a neutral creature, which removes it from the battle.</summary>
public sealed class NeutralStateDead : RoleStateDead
{
    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroyNeutral((Neutral)role);
    }
}
