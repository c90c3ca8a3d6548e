namespace Game;

// Creatures come and go during a battle.
public sealed partial class GameRole
{
    /// <summary>Takes one of its kind out of the pool and into the battle.</summary>
    public Summon CreateSummon(int summon_id)
    {
        Summon summon = Make(new Summon { id = RoleManager.c_nSummonIDStart + GameLogic.s_roles.SummonCount + 1 }, new RoleModel(), null);
        summon.AddTag(TagType.Summon);
        summon.config = GameMain.s_gameConfig.summonConfig.mapSummonItems[summon_id].config!.NewRoleItemConfig();
        GameLogic.s_roles.Add(summon);
        return summon;
    }

    /// <summary>Takes one out of the battle and back to the pool.</summary>
    public void DestroyNeutral(Neutral neutral) => GameLogic.s_roles.Remove(neutral);
}
