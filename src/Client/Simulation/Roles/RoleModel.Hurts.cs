using System.Collections.Generic;

namespace Game;

// Who hurt it, and whom it killed.
public partial class RoleModel
{
    /// <summary>What took its hit points since it was last out of a fight, the oldest first.</summary>
    public readonly List<HurtInfo> listHurtInfos = [];

    public int KillCount { get; set; }
    public int AssistKillCount { get; set; }
    public int DeadCount { get; set; }

    // Of its last death.
    public HurtType DeadReason { get; set; }
    public Role? DeadAttacker { get; set; }

    /// <summary>The lives that are left, where they are counted.</summary>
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

    /// <summary>The role that hurt it last; -1 when something else did.</summary>
    public int GetKillRoleID() => listHurtInfos is [.., { typeHurt: HurtType.RoleAttack } last] ? last.attackerID : -1;

    /// <summary>Whoever hurt it besides its killer. Without a killer nobody helped.</summary>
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
