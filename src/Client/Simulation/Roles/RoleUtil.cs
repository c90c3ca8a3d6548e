namespace Game;

public static class RoleUtil
{
    /// <summary>Returns whether two roles belong to different teams. All neutral creatures count as one team.</summary>
    public static bool IsNotFriend(Role src, Role dst) => src.id != dst.id && src.model.TeamID != dst.model.TeamID;

    public static int GenSummonID(int triggerID, int summonIndex) => triggerID + summonIndex * 10000 + 10000;
}
