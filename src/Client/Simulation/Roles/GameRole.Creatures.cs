namespace Game;

// Adds and removes creatures during a battle.
public sealed partial class GameRole
{
    public Summon? GetSummonFromPool(int summon_id) => summonPool.GetSummon(summon_id);
    public void RecoverySummonToPool(Summon summon) => summonPool.Recovery(summon);

    /// <summary>Takes a summon from the pool and adds it to the battle. Returns null if no role in the battle can summon it.</summary>
    public Summon? CreateSummon(int summon_id)
    {
        Summon? summon = GetSummonFromPool(summon_id);
        if (summon != null) GameLogic.s_roles.Add(summon);
        return summon;
    }

    public Neutral? GetNeutralFromPool(int skin_id) => neutralPool.GetNeutral(skin_id);
    public void RecoveryNeutralToPool(Neutral neutral) => neutralPool.Recovery(neutral);

    /// <summary>Takes a neutral creature from the pool and adds it to the battle. Returns null if the map has no creatures with this skin.</summary>
    public Neutral? CreateNeutral(int skin_id, FixVec3 coord)
    {
        if (GetNeutralFromPool(skin_id) is not { } neutral) return null;
        neutral.ChangePos(coord);
        GameLogic.s_roles.Add(neutral);
        return neutral;
    }

    /// <summary>Removes a summoned creature from the battle and returns it to the pool.</summary>
    public void DestroySummon(Summon summon)
    {
        GameLogic.s_roles.Remove(summon);
        RecoverySummonToPool(summon);
    }

    /// <summary>Removes a neutral creature from the battle and returns it to the pool.</summary>
    public void DestroyNeutral(Neutral neutral)
    {
        GameLogic.s_roles.Remove(neutral);
        RecoveryNeutralToPool(neutral);
    }
}
