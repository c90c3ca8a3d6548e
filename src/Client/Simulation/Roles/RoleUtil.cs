namespace Game;

public static class RoleUtil
{
    /// <summary>Returns whether two roles belong to different teams. All neutral creatures count as one team.</summary>
    public static bool IsNotFriend(Role src, Role dst) => src.id != dst.id && src.model.TeamID != dst.model.TeamID;

    /// <summary>Returns whether two roles are within a distance of each other, ignoring height.</summary>
    public static bool AreClose(Role one, Role other, int distance) => FixMath.DistanceSQDimXZ(one.model.coord, other.model.coord) <= distance * distance;

    public static int GenSummonID(int triggerID, int summonIndex) => triggerID + summonIndex * 10000 + 10000;
}
