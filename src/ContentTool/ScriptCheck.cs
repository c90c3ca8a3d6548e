using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Finds mistakes in scripts that would only be noticed while somebody plays. What the scripts' text can't decide is left to
/// run time: a false warning teaches people to ignore warnings.
/// </summary>
/// <param name="scripts">By their paths.</param>
/// <param name="brought">Whether a player's program brings a file along.</param>
/// <param name="matches">Nothing when the tables are wrong.</param>
internal sealed partial class ScriptCheck(IReadOnlyDictionary<string, byte[]> scripts, Predicate<string> brought, MatchMetaManager? matches)
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    private readonly string[] _events = Enum.GetNames<EventMessageType>()[..^1];
    private readonly HashSet<string> _signals = [.. typeof(GameNotification).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)];
    private readonly string[] _modules = [.. Resources.Source.AssetNames.Where(path => path.StartsWith(Folder) && path.EndsWith(".lua")).Select(path => path[Folder.Length..^".lua".Length].Replace('/', '.'))];

    /// <summary>All scripts without the names in <c>Signals.on</c>.</summary>
    private string _withoutHeard = "";

    public void Run()
    {
        using LuaState lua = new();
        using LuaFunction findBuiltIn = lua.Load("return package.loaded[...] or package.preload[...]"u8, nameof(ScriptCheck));
        // Comments leave their line breaks, so that a warning names the right line.
        Dictionary<string, string> texts = scripts.ToDictionary(script => script.Key, script => Comments().Replace(Encoding.UTF8.GetString(script.Value), comment => new string('\n', comment.Value.Count('\n'))));
        _signals.UnionWith(texts.Values.SelectMany(text => Sent().Matches(text)).Select(found => found.Groups[1].Value));
        _withoutHeard = string.Concat(texts.Values.Select(text => Heard().Replace(text, "")));
        foreach ((string path, byte[] script) in scripts)
        {
            try
            {
                lua.Load(script, path).Dispose();
            }
            catch (LuaException e)
            {
                EngineLog.Write(LogKind.Error, Explain(e.Message));
            }
            string text = texts[path];
            Check(Heard(), FaultOfSignal);
            Check(Required(), name => _modules.Contains(name.Replace('/', '.')) || findBuiltIn.Call(name) != null ? null : $"there is no script \"{name}\"{NearestName.Offer(name, _modules)}");
            Check(Shown(), FaultOfFile);
            foreach (Match battle in Battles().Matches(text))
            {
                if (MisfitOf(int.Parse(battle.Groups[1].Value, CultureInfo.InvariantCulture), battle.Groups[2].Value) is { } misfit) Warn(path, text, battle.Groups[2], misfit);
            }

            void Check(Regex places, Func<string, string?> faultOf)
            {
                foreach (Match place in places.Matches(text))
                {
                    if (faultOf(place.Groups[1].Value) is { } fault) Warn(path, text, place, fault);
                }
            }
        }
    }

    private string? FaultOfSignal(string name)
    {
        // A name that stands anywhere else may be sent through a function or a constant.
        if (_signals.Contains(name) || Regex.IsMatch(_withoutHeard, $@"(?<![\w.]){Regex.Escape(name)}(?!\w)")) return null;
        // It may also be concatenated: "Role" .. what.
        if (Beginnings().Matches(_withoutHeard).Any(found => name.StartsWith(found.Groups[1].Value, StringComparison.Ordinal))) return null;
        if (_events.Contains(name)) return $"the event bus tells \"{name}\": Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.{name}, ..., false)";
        return IfMisspelt($"there is no signal \"{name}\"", NearestName.Offer(name, _signals.Concat(_events)));
    }

    private string? FaultOfFile(string name) =>
        Resources.Load<EngineObject>(name) == null ? IfMisspelt($"there is no file \"{name}\"", Resources.Offer(name))
        : brought(name) ? null
        : $"players don't have \"{name}\": what a script takes by its path must lie below Assets/Zorva/Resources";

    /// <summary>A name that resembles no other may be put together, or mean something else.</summary>
    private static string? IfMisspelt(string fault, string offer) => offer == "" ? null : fault + offer;

    /// <summary>Lua says no more of a table that no word stands before.</summary>
    public static string Explain(string error) => error.EndsWith("symbol near '{'", StringComparison.Ordinal) ? error + ": it needs a \"return\" before it" : error;

    /// <summary>Why these roles can't play that match as it is meant.</summary>
    private string? MisfitOf(int id, string lineUp)
    {
        if (matches == null) return null;
        if (matches.Get(id) is not { } match) return $"match: there is no id {id}";
        MatchCollection roles = RolesOf().Matches(lineUp);
        if (roles.FirstOrDefault(role => !role.Groups["who"].Success) is { } wrong)
            return $"lineUp: \"{wrong}\" is nobody: a role is its number and then p, the player, or a, g, t or s, a bot";
        int places = match.team_sizes.Sum(), counted = match.team_player_ids.Count;
        // Roles may also name their teams themselves.
        if (places > 0 && places != roles.Count && roles.All(role => role.Groups["team"].Length == 0))
            return $"lineUp: has {roles.Count} roles, but the teams of the match \"{match.name}\" are for {places} (team_sizes)";
        return match.mode_type == (int)GameModeType.Star && counted < roles.Count
            ? $"lineUp: has {roles.Count} roles, but the match \"{match.name}\" counts the stars of {counted} (team_player_ids)" : null;
    }

    private static void Warn(string path, string text, Capture place, string problem) =>
        EngineLog.Write(LogKind.Warning, $"{path}:{text.AsSpan(0, place.Index).Count('\n') + 1}: {problem}");

    [GeneratedRegex(@"--(?:\[(=*)\[.*?\]\1\]|[^\n]*)", RegexOptions.Singleline)]
    private static partial Regex Comments();

    // Each takes a string that isn't concatenated with others.
    [GeneratedRegex("""\bSignals\.send\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Sent();

    [GeneratedRegex("""\bSignals\.on\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Heard();

    [GeneratedRegex("""\brequire\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Required();

    /// <summary>Strings that others are appended to.</summary>
    [GeneratedRegex("""["'](\w+)(?:%|["']\s*\.\.)""")]
    private static partial Regex Beginnings();

    /// <summary>A picture of a screen, or what is loaded at once.</summary>
    [GeneratedRegex("""(?:\bpicture\s*=|\bload\s*\(?|FromResourcesPath\s*\(?)\s*["']([^"'%]+\.[a-z]+)["'](?!\s*\.\.)""")]
    private static partial Regex Shown();

    /// <summary>What <c>Battle.start</c> takes, and the kinds of battle in Play.lua.</summary>
    [GeneratedRegex("""\bmatch\s*=\s*(\d{1,9})\s*,[^{}]*?\blineUp\s*=\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Battles();

    /// <summary>Skin and kind of a role, and its team if that is named; or what is none of these.</summary>
    [GeneratedRegex(@"\b\d+(?<who>[psagtrx])(?<team>\d*)\b|\w+")]
    private static partial Regex RolesOf();
}
