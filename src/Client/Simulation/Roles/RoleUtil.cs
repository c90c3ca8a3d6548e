namespace Game;

public static class RoleUtil
{
    /// <summary>Creatures of nobody are friends of each other.</summary>
    public static bool IsNotFriend(Role src, Role dst) => src.id != dst.id && src.model.TeamID != dst.model.TeamID;

    public static int GenSummonID(int triggerID, int summonIndex) => triggerID + summonIndex * 10000 + 10000;
}
