namespace Game;

/// <summary>The part of a summon that is simulated.</summary>
public sealed class SummonModel() : RoleModel(new SummonStateDead())
{
    public new SummonMeta meta => (SummonMeta)base.meta;

    /// <summary>The frames since it was called.</summary>
    public int frameCurrent;

    /// <summary>How many of them it stays; -1 until it dies.</summary>
    public int frameTotal;

    /// <summary>For scripts only.</summary>
    public bool isCollide;

    public new Summon owner => (Summon)base.owner;

    // Nothing comes back to it by itself.
    public override void initStateRecovery() { }

    /// <summary>Calls it to a place, from wherever it is.</summary>
    public void Reset(FixVec3 coord, int lifeTime, bool isCollide)
    {
        // They belong to where it was: a flight would go on from there. What a push or a throw changed until its end, it leaves.
        RemoveAllStates();
        TowardType = TowardType.Positive;
        triggerBounceRole = null;
        view.Try(static view => view.SetActive_Renderers(true));
        // Out of the battle it waits as it left: wounded, and with whatever was laid on it.
        if (!Alive || !GameLogic.s_roles.Has(owner.id))
        {
            BecomeNew();
            GameMain.s_gameRole.summonPool.Use(owner);
        }
        frameCurrent = 0;
        frameTotal = lifeTime;
        this.isCollide = isCollide;
        owner.ChangePos(coord);
        GameLogic.s_roles.Add(owner);
        view.Try(static view => view.SetActive(true));
        owner.TellReady();
    }

    /// <summary>Takes it out of the battle. Its skills end with it, or one that goes on for ever would strike from nowhere.</summary>
    public void Remove()
    {
        GameLogic.s_actionQuene.CompleteImmediate(owner.id);
        GameLogic.s_roles.Remove(owner);
        view.Try(static view => view.SetActive(false));
    }

    public override void Simulate()
    {
        base.Simulate();
        frameCurrent++;
        if (frameTotal != -1 && frameCurrent >= frameTotal) Remove();
    }
}
