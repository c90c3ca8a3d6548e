namespace Game;

/// <summary>Measures frames and the delay of the fight server.</summary>
public static partial class GameProfiler
{
    private const int ShortestRtt = 66;

    /// <summary>Pictures a second.</summary>
    public static int s_nFps;

    public static void Init() { }
    public static void Update() { }
    public static void BeginProfiler_Logic(int logicFrame) { }
    public static void EndProfiler_Logic(bool end) { }
    public static void BeginProfiler_Render(int renderFrame, int logicFrame) { }
    public static void EndProfiler_Render(bool end) { }

    /// <summary>In milliseconds.</summary>
    public static int GetRtt() => ShortestRtt;
}
