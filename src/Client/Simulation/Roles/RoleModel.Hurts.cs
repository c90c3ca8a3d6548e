using System.Collections.Generic;

namespace Game;

// Records the damage that the role has taken, its kills and its deaths.
public partial class RoleModel
{
    /// <summary>All damage taken since the role last entered combat, oldest first.</summary>
    public readonly List<HurtInfo> listHurtInfos = [];

    // Counted since the last respawn, not over the whole battle. DeadCount is therefore 0 or 1.
    public int KillCount { get; set; }
    public int AssistKillCount { get; set; }
    public int DeadCount { get; set; }

    // The cause of the role's death, and the role that killed it, if any. Both are reset when the role respawns.
    public HurtType DeadReason { get; set; }
    public Role? DeadAttacker { get; set; }

    /// <summary>The remaining lives, in modes that limit them.</summary>
    public int Life { get; set; } = 1;

    public Fix KDA => Fix.create(AssistKillCount + KillCount) / (DeadCount + 1);

    public void Kill(Role victim)
    {
        KillCount++;
        GameDataCollect.AddKill(owner.id);
    }

    public void AssistKill(Role victim) => AssistKillCount++;

    public void AddHurt(HurtType type, int attackerID) => listHurtInfos.Add(new(attackerID, type));
    public void ClearHurt() => listHurtInfos.Clear();
    public bool HasHurts() => listHurtInfos.Count > 0;

    public bool HasHurt(int roleID)
    {
        foreach (HurtInfo hurt in listHurtInfos)
        {
            if (hurt.attackerID == roleID) return true;
        }
        return false;
    }

    /// <summary>Returns the id of the role that dealt the last damage, or -1 if the damage had another cause.</summary>
    public int GetKillRoleID() => listHurtInfos is [.., { typeHurt: HurtType.RoleAttack } last] ? last.attackerID : -1;

    /// <summary>
    /// Returns the ids of the roles that helped the killer by damaging this role. Can also contain -1, which stands for causes such as
    /// poison. The set is empty if the killer isn't a role.
    /// </summary>
    public HashSet<int> GetAssistKillRoleIDs()
    {
        var helpers = new HashSet<int>();
        int killer = GetKillRoleID();
        if (killer == -1) return helpers;
        foreach (HurtInfo hurt in listHurtInfos)
        {
            if (hurt.attackerID != killer) helpers.Add(hurt.attackerID);
        }
        return helpers;
    }
}
