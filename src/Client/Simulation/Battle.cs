namespace Game;

/// <summary>
/// Everything that one battle changes. The static names that scripts and rules use lead to the current one. A new battle
/// is a new object, so nothing of the last one survives by accident.
/// </summary>
public sealed partial class Battle
{
    /// <summary>The battle that is being prepared, fought or looked back on. There is always one.</summary>
    public static Battle Current { get; private set; } = new(new BattleSetup(), new());

    /// <summary>The tables, which all battles share, and the map and the players of this one.</summary>
    public GameConfig config = null!;

    /// <summary>What scripts choose for the next battle; it outlives the last one.</summary>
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

    /// <summary>Whether this machine shows it. No rule asks.</summary>
    public bool hasViews;

    /// <summary>The number of the frame that is being simulated.</summary>
    public int logicFrame;

    internal RandomUtil random = new();
    internal CallBack_RecordRandom? recordRandom;
    internal GameIDGen.Counters ids = new();
    internal MapGrids grids = new(0, 0, 10000, 10000, 10, 20, 200);

    // The player's side of it: what he steers with and reads, and what he does.
    internal UIManager ui = new();
    internal readonly RoleUIDamageManager damages = new();
    internal readonly BattleSounds sounds = new();
    internal BattleNumbers numbers = new();

    private Battle(BattleSetup setup, ReplayManager replay)
    {
        this.setup = setup;
        lockstep = new(replay);
    }

    /// <summary>Takes over what scripts have set up since the last battle, and what they may still look back on.</summary>
    private Battle(Battle last, ReplayManager replay) : this(last.setup, replay)
    {
        config = last.config;
        grids = last.grids;
        numbers = last.numbers;
        match.matchID = last.match.matchID;
        if (last.IsLeft) ui = last.ui;
    }

    /// <summary>Begins a new battle, which replaces the current one.</summary>
    public static Battle Begin()
    {
        // A loaded recording is what it plays.
        Battle next = new(Current, Current.setup.replayEnable ? Current.lockstep.replayManager : new()) { _stage = Stage.Fought };
        next.Enter();
        next.states.Fill();
        return next;
    }

    /// <summary>Makes this the battle that all names lead to, so that two can take turns.</summary>
    public void Enter() => Current = this;
}
