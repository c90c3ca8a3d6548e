namespace Game;

/// <summary>Reports milestones to Android's game services. Does nothing on other platforms.</summary>
public static class DcUtils
{
    public static void Init() { }

    public static void Dc(int _ac_type, int gid, int step, string category, string sub_category, int roleId) { }
}
