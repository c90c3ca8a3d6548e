using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using QVEngine;

namespace Game;

/// <summary>
/// Reads and writes replays as text:
/// <code>
/// [key:value]                 the header, one line for each entry of s_header
/// [count:N]                   followed by N lines, one for each player:
/// [id:1],[cfg_id:3],[name:Ann],[team_id:0],[isPlayer:True]
/// [count:N]                   followed by N lines, one for each frame:
/// [f:FRAME:FPS:RTT],[h:HASH:PARTS],[rd:COUNT:RANDOMS],[fr:COUNT:FRAMERS],ACTIONS
/// [battle_version:VERSION]
/// </code>
/// PARTS, RANDOMS and FRAMERS are lists of numbers separated by colons; see <see cref="ReplayFrame"/>. ACTIONS has one entry for
/// each player: <c>[(r:ROLE)-(t:TYPE:PARAMETERS)_(t:TYPE:PARAMETERS)]</c>. A complete frame:
/// <c>[f:12:30:45],[h:7:3:4],[rd:4:5:1:2:31],[fr:2:3:7],[(r:1)-(t:1:90)],[(r:2)-(t:1:-1)_(t:8:1:45:300:6)]</c>.
/// </summary>
internal static class ReplayText
{
    /// <summary>Thrown if the replay comes from another build, which may have simulated the battle differently.</summary>
    internal sealed class OtherVersion(string message) : FormatException(message);

    /// <summary>
    /// A line of the header. Get returns the value to write into a replay. Set stores the value that was read from a replay. If there is no
    /// Set, the value that was read isn't stored.
    /// </summary>
    private readonly record struct Entry(string Key, Func<ReplayInfo, object?> Get, Action<ReplayInfo, string>? Set = null);

    // Replays are read by the position of these lines, not by their keys, so a new line here would make older replays unreadable. Write new
    // values at the end of the replay instead, like battle_version.
    private static readonly Entry[] s_header =
    [
        new("replay_version", static _ => ReplayManager.s_nVersionReplay),
        new("version_app", static _ => GameConst.s_versionApp),
        new("version_res", static _ => GameConst.s_versionRes),
        new("version_build", static _ => GameConst.s_versionBuild),
        new("platform", static _ => EngineSystem.Instance?.Platform),
        new("develop_mode", static _ => EngineSystem.Instance?.DevelopMode ?? false),
        new("config_hash", static i => i.configHash, static (i, v) => i.configHash = Int(v)),
        new("player_name", static i => i.playerName, static (i, v) => i.playerName = v),
        new("scene_name", static i => i.sceneName, static (i, v) => i.sceneName = v),
        new("server_name", static i => i.serverName, static (i, v) => i.serverName = v),
        new("net_type", static i => i.netType, static (i, v) => i.netType = v),
        new("match_id", static i => i.matchID, static (i, v) => i.matchID = Int(v)),
        new("fight_id", static i => i.fightID, static (i, v) => i.fightID = v),
        new("error_frame", static i => i.errorFrame, static (i, v) => i.errorFrame = Int(v)),
        new("error_role_sort", static i => i.errorRoleSort, static (i, v) => i.errorRoleSort = v),
        new("seed", static i => i.seed, static (i, v) => i.seed = long.Parse(v, CultureInfo.InvariantCulture)),
        new("ai still", static i => i.aiStillNum, static (i, v) => i.aiStillNum = Int(v)),
        new("ai attack", static i => i.aiAttackNum, static (i, v) => i.aiAttackNum = Int(v)),
        new("ai greedy", static i => i.aiGreedyNum, static (i, v) => i.aiGreedyNum = Int(v)),
        new("ai timid", static i => i.aiTimidNum, static (i, v) => i.aiTimidNum = Int(v)),
    ];

    /// <param name="withStates">Whether to include the state after each frame as text. A replay with states can't be loaded again.</param>
    public static void Write(ReplayManager replay, TextWriter text, bool withStates)
    {
        foreach (Entry entry in s_header) text.WriteLine($"[{entry.Key}:{OneLine(Convert.ToString(entry.Get(replay.info), CultureInfo.InvariantCulture))}]");
        text.WriteLine($"[count:{replay.info.list.Count}]");
        foreach (ReplayPlayer player in replay.info.list)
        {
            string name = OneLine(player.name).Replace(',', ' ').Replace(']', ' ');
            text.WriteLine($"[id:{player.id}],[cfg_id:{player.cfg_id}],[name:{name}],[team_id:{player.team_id}],[isPlayer:{player.isPlayer}]");
        }
        text.WriteLine($"[count:{replay.listFrames.Count}]");
        foreach (ReplayFrame frame in replay.listFrames)
        {
            WriteFrame(frame, text);
            if (withStates)
            {
                text.Write(',');
                text.Write(frame.hashString);
            }
            text.WriteLine();
        }
        // Older clients don't know this line. It must come last, because they stop reading after the frames.
        text.WriteLine($"[battle_version:{replay.info.battleVersion}]");
    }

    private static string OneLine(string? text) => (text ?? "").Replace('\r', ' ').Replace('\n', ' ');

    private static void WriteFrame(ReplayFrame frame, TextWriter text)
    {
        text.Write($"[f:{frame.frame}:{frame.fps}:{frame.rtt}],[h:{frame.hash}");
        WriteNumbers(frame.hashes, text);
        text.Write($"],[rd:{frame.randoms.Count}");
        WriteNumbers(frame.randoms, text);
        text.Write($"],[fr:{frame.framers.Count}");
        WriteNumbers(frame.framers, text);
        text.Write(']');
        if (frame.data == null) return;
        foreach (FightPlayerAction player in frame.data)
        {
            text.Write($",[(r:{player.roleIndex})-");
            for (int i = 0; i < player.actions.Count; i++)
            {
                text.Write($"{(i > 0 ? "_" : "")}(t:{(int)player.actions[i].type}");
                WriteNumbers(player.actions[i].@params, text);
                text.Write(')');
            }
            text.Write(']');
        }
    }

    private static void WriteNumbers(List<int> numbers, TextWriter text)
    {
        foreach (int number in numbers)
        {
            text.Write(':');
            text.Write(number);
        }
    }

    /// <summary>Reads a replay from text.</summary>
    /// <exception cref="FormatException">The text isn't a valid replay. The message gives the line number.</exception>
    public static void Read(ReplayManager replay, TextReader text)
    {
        int line = 0;
        string Next()
        {
            line++;
            return text.ReadLine() ?? throw new FormatException("unexpected end of the file");
        }
        try
        {
            string[] versions = [Value(Next()), Value(Next()), Value(Next()), Value(Next())];
            CheckVersion(versions);
            foreach (Entry entry in s_header.Skip(versions.Length))
            {
                string value = Value(Next());
                entry.Set?.Invoke(replay.info, value);
            }
            for (int players = Int(Value(Next())); players > 0; players--) replay.info.list.Add(ReadPlayer(Next()));
            for (int frames = Int(Value(Next())); frames > 0; frames--) replay.Add(ReadFrame(Next(), replay.getFrame()));
            if (text.ReadLine() is { } version) replay.info.battleVersion = Int(Value(version));
        }
        catch (Exception e) when (e is FormatException or OverflowException && e is not OtherVersion)
        {
            throw new FormatException($"line {line}: {e.Message}", e);
        }
    }

    private static void CheckVersion(string[] file)
    {
        if (file[0] == ReplayManager.s_nVersionReplay.ToString(CultureInfo.InvariantCulture) && file[3] == GameConst.s_versionBuild) return;
        throw new OtherVersion($"ReplayManager.LoadReplay: Replay file,app,res,build version: [{string.Join("]--[", file)}]] is not equal to current: " +
            $"[{ReplayManager.s_nVersionReplay}]--[{GameConst.s_versionApp}]--[{GameConst.s_versionRes}]--[{GameConst.s_versionBuild}] !");
    }

    private static int Int(string value) => int.Parse(value, CultureInfo.InvariantCulture);
    private static int Int(ReadOnlySpan<char> value) => int.Parse(value, NumberStyles.Integer, CultureInfo.InvariantCulture);

    /// <summary>Returns the value of an entry "[key:value]". The value may itself contain colons.</summary>
    private static string Value(string item)
    {
        int colon = item.IndexOf(':');
        if (colon < 0 || item[0] != '[' || item[^1] != ']') throw new FormatException($"\"{item}\" isn't of the form [key:value]");
        return item[(colon + 1)..^1];
    }

    private static ReplayPlayer ReadPlayer(string line)
    {
        string[] items = line.Split(',');
        if (items.Length != 5) throw new FormatException("a player's line must have five entries");
        return new() { id = Int(Value(items[0])), cfg_id = Int(Value(items[1])), name = Value(items[2]), team_id = Int(Value(items[3])), isPlayer = bool.Parse(Value(items[4])) };
    }

    private static ReplayFrame ReadFrame(ReadOnlySpan<char> line, ReplayFrame frame)
    {
        Span<int> head = stackalloc int[3];
        List<int> numbers = frame.framers;
        Numbers(Cut(ref line, ','), "[f", numbers);
        if (numbers.Count != head.Length) throw new FormatException("[f] must have three numbers");
        (frame.frame, frame.fps, frame.rtt) = (numbers[0], numbers[1], numbers[2]);
        numbers.Clear();

        frame.hash = First(frame.hashes, Cut(ref line, ','), "[h");
        Counted(frame.randoms, Cut(ref line, ','), "[rd");
        Counted(frame.framers, Cut(ref line, ','), "[fr");
        while (line.Length > 0) (frame.data ??= []).Add(ReadActions(Cut(ref line, ',')));
        return frame;
    }

    /// <summary>Parses the numbers of an entry. Returns the first one, and stores the others in the list.</summary>
    private static int First(List<int> list, ReadOnlySpan<char> item, string key)
    {
        Numbers(item, key, list);
        if (list.Count == 0) throw new FormatException($"entry \"{key[1..]}\" has no numbers");
        int first = list[0];
        list.RemoveAt(0);
        return first;
    }

    private static void Counted(List<int> list, ReadOnlySpan<char> item, string key)
    {
        if (First(list, item, key) != list.Count) throw new FormatException($"entry \"{key[1..]}\" has a wrong count of numbers");
    }

    private static void Numbers(ReadOnlySpan<char> item, string key, List<int> list)
    {
        if (item.Length < 2 || item[^1] != ']') throw new FormatException($"entry \"{key[1..]}\" is missing");
        item = item[..^1];
        if (!Cut(ref item, ':').SequenceEqual(key)) throw new FormatException($"entry \"{key[1..]}\" is missing");
        while (item.Length > 0) list.Add(Int(Cut(ref item, ':')));
    }

    private static FightPlayerAction ReadActions(ReadOnlySpan<char> item)
    {
        if (!item.StartsWith("[(r:") || item[^1] != ']') throw new FormatException($"\"{item}\" isn't a valid list of a player's actions");
        item = item[4..^1];
        var player = new FightPlayerAction { roleIndex = Int(Cut(ref item, ')')) };
        if (item.Length == 0 || item[0] != '-') throw new FormatException("\"-\" is missing before a player's actions");
        item = item[1..];
        while (item.Length > 0)
        {
            ReadOnlySpan<char> part = Cut(ref item, '_');
            if (!part.StartsWith("(t:") || part[^1] != ')') throw new FormatException($"\"{part}\" isn't a valid action");
            part = part[3..^1];
            var action = new FightAction { type = (ActionType)Int(Cut(ref part, ':')) };
            while (part.Length > 0) action.@params.Add(Int(Cut(ref part, ':')));
            player.actions.Add(action);
        }
        return player;
    }

    /// <summary>
    /// Returns the text before the first separator, and removes this part and the separator from <paramref name="text"/>. Without a
    /// separator, returns the whole text.
    /// </summary>
    private static ReadOnlySpan<char> Cut(ref ReadOnlySpan<char> text, char mark)
    {
        int at = text.IndexOf(mark);
        ReadOnlySpan<char> part = at < 0 ? text : text[..at];
        text = at < 0 ? default : text[(at + 1)..];
        return part;
    }
}
