namespace Game;

/// <summary>The action sequences of all running skills.</summary>
public sealed class ActionSequenceManager : LiveManager<ActionSequence>
{
    public void Simulate()
    {
        foreach (ActionSequence sequence in walk.Backward(list)) sequence.Try(static sequence => sequence.Simulate());
    }

    /// <summary>Ends all running skills of a role.</summary>
    public void CompleteImmediate(int triggerRoleId)
    {
        GameLogic.s_roles.Get(triggerRoleId)?.view.Try(static view => view.gfx?.StopCurAnim());
        foreach (ActionSequence sequence in walk.Backward(list))
        {
            if (sequence.triggerRole.id == triggerRoleId) sequence.Complete();
        }
    }
}
