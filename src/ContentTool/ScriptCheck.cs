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
/// Reports syntax errors in scripts, and warns about mistakes that would otherwise only be noticed in the game. When in doubt, it stays
/// silent, because false warnings teach people to ignore warnings.
/// </summary>
/// <param name="scripts">The scripts by path.</param>
/// <param name="isBuiltIn">Returns whether a file is built into the players' client.</param>
/// <param name="matches">The match types, or null if the tables have errors.</param>
internal sealed partial class ScriptCheck(IReadOnlyDictionary<string, byte[]> scripts, Predicate<string> isBuiltIn, MatchMetaManager? matches)
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    private readonly string[] _events = Enum.GetNames<EventMessageType>()[..^1];
    private readonly HashSet<string> _signals = [.. typeof(GameNotification).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)];
    private readonly string[] _modules = [.. Resources.Source.AssetNames.Where(path => path.StartsWith(Folder) && path.EndsWith(".lua")).Select(path => path[Folder.Length..^".lua".Length].Replace('/', '.'))];

    /// <summary>The source code of all scripts, without the calls to <c>Signals.on</c>.</summary>
    private string _withoutSubscriptions = "";

    public void Run()
    {
        using LuaState lua = new();
        using LuaFunction findBuiltIn = lua.Load("return package.loaded[...] or package.preload[...]"u8, nameof(ScriptCheck));
        // Remove comments, but keep their line breaks, so that warnings have the right line.
        Dictionary<string, string> texts = scripts.ToDictionary(script => script.Key, script => Comments().Replace(Encoding.UTF8.GetString(script.Value), comment => new string('\n', comment.Value.Count('\n'))));
        _signals.UnionWith(texts.Values.SelectMany(text => Sent().Matches(text)).Select(found => found.Groups[1].Value));
        _withoutSubscriptions = string.Concat(texts.Values.Select(text => Subscriptions().Replace(text, "")));
        // Scripts whose return value is accessed: immediately, or through the variable in which it is stored.
        HashSet<string> used = [.. from text in texts.Values
                                   from Match found in Used().Matches(text)
                                   let variable = found.Groups["variable"]
                                   where found.Groups["access"].Success || (variable.Success && Regex.IsMatch(text, $@"\b{variable}\s*[.:]\s*\w"))
                                   select PathOf(found.Groups["name"].Value)];
        foreach ((string path, byte[] script) in scripts)
        {
            string text = texts[path];
            if (FindSyntaxError(script, path) is { } error) EngineLog.Write(LogKind.Error, Explain(error));
            else if (used.Contains(path) && !ReturnsValue(Encoding.UTF8.GetString(script))) EngineLog.Write(LogKind.Warning, $"{path}: must return a table: is a \"return\" missing?");
            Check(Subscriptions(), FaultOfSignal);
            Check(Required(), name => _modules.Contains(name.Replace('/', '.')) || findBuiltIn.Call(name) != null ? null : $"unknown script \"{name}\"{NearestName.Offer(name, _modules)}");
            Check(Shown(), FaultOfFile);
            foreach (Match battle in Battles().Matches(text))
            {
                if (FindMisfit(int.Parse(battle.Groups[1].Value, CultureInfo.InvariantCulture), battle.Groups[2].Value) is { } misfit) Warn(path, text, battle.Groups[2], misfit);
            }

            void Check(Regex places, Func<string, string?> faultOf)
            {
                foreach (Match place in places.Matches(text))
                {
                    if (faultOf(place.Groups[1].Value) is { } fault) Warn(path, text, place, fault);
                }
            }
        }

        string? FindSyntaxError(byte[] script, string path)
        {
            try
            {
                lua.Load(script, path).Dispose();
                return null;
            }
            catch (LuaException e)
            {
                return e.Message;
            }
        }

        // A "return" belongs to the script itself, and not to one of its functions, if "..." can follow it. Instead of returning a value, a
        // script can also call module() or set package.loaded.
        bool ReturnsValue(string text) =>
            Modules().IsMatch(text) || Returns().Matches(text).Reverse().Any(place => FindSyntaxError(Encoding.UTF8.GetBytes(text.Insert(place.Index + place.Length, " ...,")), "") == null);
    }

    private static string PathOf(string module) => $"{Folder}{module.Replace('.', '/')}.lua";

    private string? FaultOfSignal(string name)
    {
        // If the name also occurs outside Signals.on, assume that the signal is sent, for example by a helper function that receives the
        // name.
        if (_signals.Contains(name) || Regex.IsMatch(_withoutSubscriptions, $@"(?<![\w.]){Regex.Escape(name)}(?!\w)")) return null;
        // The sender may construct the signal's name, for example with "Role" .. action.
        if (Prefixes().Matches(_withoutSubscriptions).Any(found => name.StartsWith(found.Groups[1].Value, StringComparison.Ordinal))) return null;
        if (_events.Contains(name)) return $"\"{name}\" is an event, not a signal: use Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.{name}, ..., false)";
        return IfMisspelt($"unknown signal \"{name}\"", NearestName.Offer(name, _signals.Concat(_events)));
    }

    private string? FaultOfFile(string name) =>
        Resources.Load<EngineObject>(name) == null ? IfMisspelt($"file \"{name}\" not found", Resources.Offer(name))
        : isBuiltIn(name) ? null
        : $"players don't have \"{name}\": files that scripts load by path must be in Assets/Zorva/Resources";

    /// <summary>
    /// Returns the warning with the suggested name. If there is no suggestion, returns null, because a string that resembles no known name
    /// probably isn't a name at all.
    /// </summary>
    private static string? IfMisspelt(string fault, string offer) => offer == "" ? null : fault + offer;

    /// <summary>
    /// Adds a hint to a Lua error that was caused by a missing "return" in front of a table. Returns other errors unchanged.
    /// </summary>
    public static string Explain(string error) => error.EndsWith("symbol near '{'", StringComparison.Ordinal) ? error + ": a \"return\" is missing before it" : error;

    /// <summary>Returns the reason why a line-up doesn't fit a match, or null if it fits.</summary>
    private string? FindMisfit(int id, string lineUp)
    {
        if (matches == null) return null;
        if (matches.Get(id) is not { } match) return $"match: unknown id {id}";
        MatchCollection roles = RolesOf().Matches(lineUp);
        if (roles.FirstOrDefault(role => !role.Groups["who"].Success) is { } wrong)
            return $"lineUp: invalid role \"{wrong}\": write its number followed by p (the player) or a, g, t or s (a bot)";
        int places = match.team_sizes.Sum(), counted = match.team_player_ids.Count;
        // The match's team sizes don't matter if the line-up assigns the roles to teams itself.
        if (places > 0 && places != roles.Count && roles.All(role => role.Groups["team"].Length == 0))
            return $"lineUp: has {roles.Count} roles, but the teams of the match \"{match.name}\" have {places} (team_sizes)";
        return match.mode_type == (int)GameModeType.Star && counted < roles.Count
            ? $"lineUp: has {roles.Count} roles, but the match \"{match.name}\" only counts the stars of {counted} (team_player_ids)" : null;
    }

    private static void Warn(string path, string text, Capture place, string problem) =>
        EngineLog.Write(LogKind.Warning, $"{path}:{text.AsSpan(0, place.Index).Count('\n') + 1}: {problem}");

    [GeneratedRegex(@"--(?:\[(=*)\[.*?\]\1\]|[^\n]*)", RegexOptions.Singleline)]
    private static partial Regex Comments();

    // The next three patterns match calls with a string, but not if the string is only the first part of a concatenation.
    [GeneratedRegex("""\bSignals\.send\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Sent();

    [GeneratedRegex("""\bSignals\.on\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Subscriptions();

    [GeneratedRegex("""\brequire\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Required();

    /// <summary>
    /// Matches the name of a script whose return value is stored or accessed, and the variable or the access: <c>Shop = require "UI.Shop"</c>
    /// or <c>require("UI.Shop").open</c>.
    /// </summary>
    [GeneratedRegex("""(?:\b(?<variable>\w+)\s*=\s*|\b)require\s*\(?\s*["'](?<name>[^"']+)["']\s*\)?(?<access>\s*[.:]\w)?""")]
    private static partial Regex Used();

    /// <summary>Matches other ways to define what <c>require</c> returns.</summary>
    [GeneratedRegex("""\bmodule\s*[("']|\bpackage\.loaded\b""")]
    private static partial Regex Modules();

    /// <summary>Matches "return", unless it is in a comment at the end of a line.</summary>
    [GeneratedRegex(@"(?<=^(?:(?!--).)*)\breturn\b", RegexOptions.Multiline)]
    private static partial Regex Returns();

    /// <summary>Matches the constant start of a name that is completed at run time, as in "Role" .. action or "Role%d".</summary>
    [GeneratedRegex("""["'](\w+)(?:%|["']\s*\.\.)""")]
    private static partial Regex Prefixes();

    /// <summary>Matches the paths of textures that widgets display, and of files that scripts load.</summary>
    [GeneratedRegex("""(?:\bpicture\s*=|\bload\s*\(?|FromResourcesPath\s*\(?)\s*["']([^"'%]+\.[a-z]+)["'](?!\s*\.\.)""")]
    private static partial Regex Shown();

    /// <summary>
    /// Finds the id of a match and its line-up, as in the arguments of <c>Battle.start</c> and in the list of battles in Play.lua.
    /// </summary>
    [GeneratedRegex("""\bmatch\s*=\s*(\d{1,9})\s*,[^{}]*?\blineUp\s*=\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Battles();

    /// <summary>
    /// Matches each role of a line-up: the skin's number, a letter for the player or the type of bot, and optionally the team. Also matches
    /// invalid words, but without the group "who".
    /// </summary>
    [GeneratedRegex(@"\b\d+(?<who>[psagtrx])(?<team>\d*)\b|\w+")]
    private static partial Regex RolesOf();
}
