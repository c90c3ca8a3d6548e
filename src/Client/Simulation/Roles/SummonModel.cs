namespace Game;

/// <summary>A summon's simulated state.</summary>
public sealed class SummonModel() : RoleModel(new SummonStateDead())
{
    public new SummonMeta meta => (SummonMeta)base.meta;

    /// <summary>Logic frames since the creature was summoned.</summary>
    public int frameCurrent;

    /// <summary>The creature's lifetime in logic frames, or -1 if it stays until it dies.</summary>
    public int frameTotal;

    /// <summary>Used only by scripts.</summary>
    public bool isCollide;

    public new Summon owner => (Summon)base.owner;

    // Summons don't regenerate.
    public override void initStateRecovery() { }

    /// <summary>Summons the creature to a position, even if it is already in the battle.</summary>
    public void Reset(FixVec3 coord, int lifeTime, bool isCollide)
    {
        // End all movements at the old position; a jump would continue from there. Then undo what a knockback or throw would only have
        // reset at its end.
        RemoveAllStates();
        TowardType = TowardType.Positive;
        triggerBounceRole = null;
        view.Try(static view => view.SetActive_Renderers(true));
        // A creature outside the battle is still in the state in which it left: wounded, and with its effect states.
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
        owner.SendReady();
    }

    /// <summary>Removes the creature from the battle, and ends its running skills. Otherwise, an endless one would keep hitting.</summary>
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
