/*
 * Gives the simulation and the scripts static access to the state of the running battle. Apart
 * from s_highFrameMode, the members here store nothing: they forward to Battle.Current at each
 * access, so the same name refers to another object once the current battle changes.
 */
namespace Game;

/// <summary>Runs a battle: simulates its logic frames, and renders it.</summary>
public sealed partial class GameLogic
{
    /// <summary>The number of the current logic frame.</summary>
    public static int s_logicFrame { get => Battle.Current.logicFrame; set => Battle.Current.logicFrame = value; }

    /// <summary>Kept for scripts. The client doesn't use it.</summary>
    public static bool s_highFrameMode;

    /// <summary>
    /// A routine that outlives a frame should keep its own Battle and test IsLeft before it uses
    /// these, as CatchUp does.
    /// </summary>
    public static UIManager s_ui => Battle.Current.ui;
    public static GameMatch s_match => Battle.Current.match;
    public static LockstepManager s_lockstep => Battle.Current.lockstep;
    public static CollisionManager s_collision => Battle.Current.collision;
    public static PathManager s_path => Battle.Current.path;
    public static RoleManager s_roles => Battle.Current.roles;
    public static FoodManager s_foods => Battle.Current.foods;
    public static ToolManager s_tools => Battle.Current.tools;
    public static StarManager s_stars => Battle.Current.stars;
    public static HoleManager s_holes => Battle.Current.holes;
    public static BulletManager s_bullets => Battle.Current.bullets;
    public static BridgeManager s_bridges => Battle.Current.bridges;
    public static GrassManager s_grass => Battle.Current.grass;
    public static ProjectileManager s_projectiles => Battle.Current.projectiles;
    public static ActionSequenceManager s_actionQuene => Battle.Current.actionQuene;

    /// <summary>
    /// While true, lockStepUpdate skips CheckPre, HasCeremony is false and StartReconnect returns
    /// at once. Calling clear doesn't reset it, even with bClearAll.
    /// </summary>
    public static bool s_standAlone { get => Battle.Current.setup.standAlone; set => Battle.Current.setup.standAlone = value; }
}
