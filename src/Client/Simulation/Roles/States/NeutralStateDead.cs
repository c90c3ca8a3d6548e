namespace Game;

/// <summary>The state of a dead neutral creature. When the state ends, the creature is removed from the battle.</summary>
public sealed class NeutralStateDead : RoleStateDead
{
    protected override void deadEnd()
    {
        base.deadEnd();
        GameMain.s_gameRole.DestroyNeutral((Neutral)role);
    }
}
