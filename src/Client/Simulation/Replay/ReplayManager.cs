using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// Records the logic frames of a battle, or plays a recorded one. Playback simulates the battle again with the recorded actions of the
/// players, and checks that the results are the same.
/// </summary>
public sealed partial class ReplayManager
{
    public const int s_nVersionReplay = 1;
    public const string s_strSuffix = ".replay";

    /// <summary>Number of frame records that are added to the pool when it is empty.</summary>
    public int poolIncrease = 100;

    public readonly ReplayInfo info = new();

    /// <summary>During playback, all frames of the replay. Otherwise, the frames recorded so far. Indexed by frame number.</summary>
    public readonly List<ReplayFrame> listFrames = [];

    public ReplayFrame? frameCurrent;

    /// <summary>The recorded frame with which the current one is compared. Only used during playback.</summary>
    public ReplayFrame? frameReplay;

    private readonly List<ReplayFrame> poolFrees = [];

    /// <summary>
    /// Whether a state hash has already differed from the recorded one. The full state is only logged for the first difference, because
    /// later ones only result from it.
    /// </summary>
    private bool _hasDesynced;

    /// <summary>
    /// Starts recording the first frame. Called early, to include the random numbers that are drawn while the battle is set up.
    /// </summary>
    /// <param name="frames">The maximum length of the battle, in frames.</param>
    public void Init(int frames)
    {
        // During playback, each frame's new record is only compared with the replay and then reused, so a single record is enough.
        if (GameLogic.s_replayEnable) frames = 1;
        // Otherwise, discard a replay that was loaded but not played.
        else listFrames.Clear();
        listFrames.EnsureCapacity(frames);
        AddRecords(frames - poolFrees.Count);
        frameCurrent = getFrame();
        _hasDesynced = HasOtherTables = IsSaved = false;
    }

    public void Destroy()
    {
        info.Clear();
        listFrames.Clear();
        frameCurrent = frameReplay = null;
        poolFrees.Clear();
    }

    public ReplayFrame getFrame()
    {
        if (poolFrees.Count == 0) AddRecords(poolIncrease);
        ReplayFrame record = poolFrees[^1];
        poolFrees.RemoveAt(poolFrees.Count - 1);
        return record;
    }

    private void AddRecords(int count)
    {
        for (int i = 0; i < count; i++) poolFrees.Add(new());
    }

    public ReplayFrame BeginRecord(int frame, bool replay)
    {
        if (frameCurrent == null || frameCurrent.frame != frame)
        {
            frameCurrent = getFrame();
            frameCurrent.frame = frame;
        }
        if (replay) frameReplay = GetFrame(frame);
        return frameCurrent;
    }

    public void EndRecord(int frame, bool replay)
    {
        if (frameCurrent == null) return;
        if (!replay) Add(frameCurrent);
        else
        {
            // During playback, the new record was only needed to compare it with the replay. Reuse it for the next frame.
            frameCurrent.Clear();
            poolFrees.Add(frameCurrent);
            frameCurrent = null;
        }
    }

    /// <summary>
    /// Adds a frame to the recording. If a script grants extra time when the time is up, one frame isn't simulated. Adds an empty record for
    /// it, because frames are found by their index.
    /// </summary>
    internal void Add(ReplayFrame record)
    {
        if (record.frame == listFrames.Count + 1) listFrames.Add(new() { frame = listFrames.Count });
        listFrames.Add(record);
    }

    public ReplayFrame? GetFrame(int frame) => frame >= 0 && frame < listFrames.Count ? listFrames[frame] : null;
    public int GetFrameCount() => listFrames.Count;

    public void RecordRandomData(int frame, int random, RandomType rType, WorldObjectType wType, int id)
    {
        if (frameCurrent == null) return;
        if (frame != frameCurrent.frame)
        {
            Log($"ReplayManager.RecordRandomData: Current frame: {frameCurrent.frame} is not equal random frame: {frame}");
            return;
        }
        frameCurrent.randoms.Add(random);
        frameCurrent.randoms.Add((int)rType);
        frameCurrent.randoms.Add((int)wType);
        frameCurrent.randoms.Add(id);
    }

    public void RecordFramerData(int frame, int framer, FramerType type)
    {
        if (frameCurrent == null) return;
        if (frame != frameCurrent.frame)
        {
            Log($"ReplayManager.RecordFramerData: Current frame: {frameCurrent.frame} is not equal framer frame: {frame}");
            return;
        }
        frameCurrent.framers.Add(framer);
        frameCurrent.framers.Add((int)type);
    }

    /// <summary>
    /// Sorts the players' actions into the order in which they were executed, so that playback can execute them in list order.
    /// </summary>
    internal static List<FightPlayerAction>? InOrder(List<FightPlayerAction>? data)
    {
        for (int i = 1; i < data?.Count; i++)
        {
            FightPlayerAction player = data[i];
            int place = PlaceOf(player), to = i;
            for (; to > 0 && PlaceOf(data[to - 1]) > place; to--) data[to] = data[to - 1];
            data[to] = player;
        }
        return data;

        static int PlaceOf(FightPlayerAction player) => GameLogic.s_roles.Get(player.roleIndex) is { } role ? GameLogic.s_roles.All().IndexOf(role) : int.MaxValue;
    }

    /// <summary>Executes the players' actions that were recorded in this frame.</summary>
    public void Simulate(int frame)
    {
        if (GetFrame(frame) is not { } record)
        {
            Log($"ReplayManager.Simulate: Logic frame: {frame} is bigger than record logic frame !");
            return;
        }
        if (record.data == null) return;
        foreach (FightPlayerAction player in record.data)
        {
            foreach (FightAction received in player.actions) GameLogic.s_lockstep.simulation.Replay(record.frame, player.roleIndex, received);
        }
    }

    /// <summary>Compares the simulated frame with the recorded one, and logs an error if they differ.</summary>
    public void CheckSum()
    {
        // If the replay was recorded with other tables or by another build, differences are expected, so stop after the first different hash.
        if (HasOtherTables && _hasDesynced) return;
        if (frameCurrent == null) Error("ReplayManager.CheckSum: Current frame is null !");
        else if (frameReplay == null || frameReplay.frame != frameCurrent.frame) Error("ReplayManager.CheckSum: Replay frame is null !");
        else if (frameReplay.hash != frameCurrent.hash)
        {
            Failed($"Src hash: {frameReplay.hash}, current caculate hash: {frameCurrent.hash}{(_hasDesynced ? "" : ", state: " + GameLogic.s_lockstep.GetHashString())}");
            _hasDesynced = true;
        }
        else if (IsSame("random", frameReplay.randoms, frameCurrent.randoms)) IsSame("framer", frameReplay.framers, frameCurrent.framers);
    }

    private bool IsSame(string kind, List<int> recorded, List<int> current)
    {
        if (recorded.Count != current.Count)
        {
            Failed($"Src {kind}s num: {recorded.Count}, current caculate {kind}s num: {current.Count}");
            return false;
        }
        for (int i = 0; i < recorded.Count; i++)
        {
            if (recorded[i] == current[i]) continue;
            Failed($"{char.ToUpperInvariant(kind[0])}{kind[1..]} not equal, index: {i}, Src {kind}: {recorded[i]}, current caculate {kind}: {current[i]}");
            return false;
        }
        return true;
    }

    private void Failed(string difference) => Error($"ReplayManager.CheckSum: Logic frame: [{frameCurrent!.frame}] check sum failed! {difference}");

    private static void Log(string text) => GameUtil.LogInfo(text, GameUtil.CHANNEL_REPLAY, true);
    private static void Error(string text) => GameUtil.LogError(text, GameUtil.CHANNEL_REPLAY, true);
}
