namespace Game;

/// <summary>A placeholder for reporting start-up milestones to a game service on Android. The methods do nothing.</summary>
public static class DcUtils
{
    public static void Init() { }

    public static void Dc(int _ac_type, int gid, int step, string category, string sub_category, int roleId) { }
}
