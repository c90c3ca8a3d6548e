namespace Game;

/// <summary>Drives the battle, one logic frame after the other.</summary>
public partial class GameLogic
{
    public static readonly CollisionManager s_collision = new();
    public static readonly PathManager s_path = new();
    public static readonly BaseDataManager<Hole> s_holes = new();

    /// <summary>The number of the frame being simulated.</summary>
    public static int s_logicFrame;

    /// <summary>Whether the picture is drawn more often than logic frames ask for.</summary>
    public static bool s_highFrameMode;
}
