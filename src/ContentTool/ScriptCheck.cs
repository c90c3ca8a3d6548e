using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in scripts what would only be missed while somebody plays.</summary>
/// <param name="scripts">By their paths.</param>
/// <param name="brought">Whether a player's program brings a file along.</param>
internal sealed partial class ScriptCheck(IReadOnlyDictionary<string, byte[]> scripts, Predicate<string> brought)
{
    public void Run()
    {
        using LuaState lua = new();
        HashSet<string> signals = [.. typeof(GameNotification).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)];
        foreach (byte[] script in scripts.Values) signals.UnionWith(Sent().Matches(Encoding.UTF8.GetString(script)).Select(found => found.Groups[1].Value));
        const string folder = EngineConfig.LuaDevRelativePath + "/";
        string[] modules = [.. Resources.Source.AssetNames.Where(path => path.StartsWith(folder)).Select(path => path[folder.Length..^".lua".Length].Replace('/', '.'))];
        foreach ((string path, byte[] script) in scripts)
        {
            try
            {
                lua.Load(script, path).Dispose();
            }
            catch (LuaException e)
            {
                EngineLog.Write(LogKind.Error, e.Message);
            }
            string text = Encoding.UTF8.GetString(script);
            foreach (Match heard in Heard().Matches(text))
            {
                string name = heard.Groups[1].Value;
                if (!signals.Contains(name)) Warn(path, text, heard, $"nothing ever tells \"{name}\"{NearestName.Offer(name, signals)}");
            }
            foreach (Match required in Required().Matches(text))
            {
                string name = required.Groups[1].Value;
                if (!modules.Contains(name) && lua.Get("package.loaded." + name) == null) Warn(path, text, required, $"there is no script \"{name}\"{NearestName.Offer(name, modules)}");
            }
            foreach (Match shown in Shown().Matches(text))
            {
                string name = shown.Groups[1].Value;
                if (Resources.Load<EngineObject>(name) == null) Warn(path, text, shown, $"there is no file \"{name}\"{Resources.Offer(name)}");
                else if (!brought(name)) Warn(path, text, shown, $"players don't have \"{name}\": what a script takes by its path must lie below Assets/Zorva/Resources");
            }
        }
    }

    private static void Warn(string path, string text, Match place, string problem) =>
        EngineLog.Write(LogKind.Warning, $"{path}:{text.AsSpan(0, place.Index).Count('\n') + 1}: {problem}");

    // Each takes a text that isn't put together of parts, and that no remark holds.
    [GeneratedRegex("""(?<!--.*)\bSignals\.send\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Sent();

    [GeneratedRegex("""(?<!--.*)\bSignals\.on\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Heard();

    [GeneratedRegex("""(?<!--.*)\brequire\s*\(?\s*["']([^"']+)["'](?!\s*\.\.)""")]
    private static partial Regex Required();

    /// <summary>A picture of a screen, or what is loaded at once.</summary>
    [GeneratedRegex("""(?<!--.*)(?:\bpicture\s*=|\bload\s*\(?|FromResourcesPath\s*\(?)\s*["']([^"'%]+\.[a-z]+)["'](?!\s*\.\.)""")]
    private static partial Regex Shown();
}
