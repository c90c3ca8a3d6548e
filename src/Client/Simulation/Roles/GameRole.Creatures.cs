namespace Game;

// Creatures come and go during a battle.
public sealed partial class GameRole
{
    public Summon? GetSummonFromPool(int summon_id) => summonPool.GetSummon(summon_id);
    public void RecoverySummonToPool(Summon summon) => summonPool.Recovery(summon);

    /// <summary>Takes one of its kind out of the pool and into the battle.</summary>
    public Summon? CreateSummon(int summon_id)
    {
        Summon? summon = GetSummonFromPool(summon_id);
        if (summon != null) GameLogic.s_roles.Add(summon);
        return summon;
    }

    public Neutral? GetNeutralFromPool(int skin_id) => neutralPool.GetNeutral(skin_id);
    public void RecoveryNeutralToPool(Neutral neutral) => neutralPool.Recovery(neutral);

    /// <summary>Brings one into the battle. None when the battle has no such creatures.</summary>
    public Neutral? CreateNeutral(int skin_id, FixVec3 coord)
    {
        if (GetNeutralFromPool(skin_id) is not { } neutral) return null;
        neutral.ChangePos(coord);
        GameLogic.s_roles.Add(neutral);
        return neutral;
    }

    /// <summary>Takes one out of the battle and back to the pool.</summary>
    public void DestroySummon(Summon summon)
    {
        GameLogic.s_roles.Remove(summon);
        RecoverySummonToPool(summon);
    }

    /// <summary>Takes one out of the battle and back to the pool.</summary>
    public void DestroyNeutral(Neutral neutral)
    {
        GameLogic.s_roles.Remove(neutral);
        RecoveryNeutralToPool(neutral);
    }
}
