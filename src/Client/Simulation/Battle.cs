namespace Game;

/// <summary>
/// Holds everything that changes during a battle. Each battle is a new object, so no state of the previous one can survive by accident.
/// Scripts and game rules access the current battle through static members of other classes, such as <see cref="GameLogic.s_match"/>.
/// </summary>
public sealed partial class Battle
{
    /// <summary>
    /// The battle that is being set up, is running, or has ended and is showing its results. Never null. The one that exists while the tables
    /// and scripts are loading is never played: they change it, so the first battle would differ from all others.
    /// </summary>
    public static Battle Current { get; private set; } = new(new BattleSetup(), new());

    /// <summary>The configuration tables, which all battles share, and this battle's map and players.</summary>
    public GameConfig config = null!;

    /// <summary>The settings that scripts choose before a battle. Each battle passes this object on to the next.</summary>
    public readonly BattleSetup setup;

    public readonly GameMatch match = new();
    public readonly GameLogic logic = new();
    public readonly LockstepManager lockstep;
    public readonly GameServer server = new();
    public readonly GameScene scene = new();
    public readonly GameRole gameRole = new();
    public readonly GameFood gameFood = new();
    public readonly GameTool gameTool = new();
    public readonly GameStar gameStar = new();
    public readonly GameHole gameHole = new();
    public readonly GameBullet gameBullet = new();

    public readonly CollisionManager collision = new();
    public readonly PathManager path = new();
    public readonly RoleManager roles = new();
    public readonly FoodManager foods = new();
    public readonly ToolManager tools = new();
    public readonly StarManager stars = new();
    public readonly HoleManager holes = new();
    public readonly BulletManager bullets = new();
    public readonly BridgeManager bridges = new();
    public readonly GrassManager grass = new();
    public readonly DynamicGenerater generator = new();
    public readonly ProjectileManager projectiles = new();
    public readonly ActionSequenceManager actionQuene = new();
    public readonly FramerManager framers = new();
    public readonly EffectStateManager states = new();

    /// <summary>Whether this client renders the battle. Game rules must not depend on it.</summary>
    public bool hasViews;

    /// <summary>The number of the current logic frame.</summary>
    public int logicFrame;

    internal RandomUtil random = new();
    internal CallBack_RecordRandom? recordRandom;
    internal GameIDGen.Counters ids = new();
    internal MapGrids grids = new(0, 0, 10000, 10000, 10, 20, 200);

    // The local player's input and HUD (ui), the damage shown above roles (damages), the sounds, and the statistics (numbers).
    internal UIManager ui = new();
    internal readonly RoleUIDamageManager damages = new();
    internal readonly BattleSounds sounds = new();
    internal BattleNumbers numbers = new();

    private Battle(BattleSetup setup, ReplayManager replay)
    {
        this.setup = setup;
        lockstep = new(replay);
    }

    /// <summary>
    /// Creates a battle from the previous one. Keeps the configuration, the settings that scripts have already chosen for the new battle,
    /// and the old results, which scripts may still read.
    /// </summary>
    private Battle(Battle last, ReplayManager replay) : this(last.setup, replay)
    {
        _stage = Stage.Empty;
        if (last._stage == Stage.Startup) setup.enabledRoleEvents = last.enabledRoleEvents;
        enabledRoleEvents = [.. setup.enabledRoleEvents];
        config = last.config;
        grids = last.grids;
        numbers = last.numbers;
        match.matchID = last.match.matchID;
        if (last.IsLeft) ui = last.ui;
    }

    /// <summary>
    /// Starts the next battle. If the last one has been released, this is the empty battle that has replaced it, with everything that
    /// scripts have set in it since.
    /// </summary>
    public static Battle Begin()
    {
        // To play a replay, keep the current replay manager: it contains the loaded recording.
        if (Current._stage != Stage.Empty) new Battle(Current, Current.setup.replayEnable ? Current.lockstep.replayManager : new()).Enter();
        Current._stage = Stage.Running;
        Current.states.Fill();
        return Current;
    }

    /// <summary>Makes this the current battle. Public, so that tests can switch between several battles.</summary>
    public void Enter() => Current = this;
}
