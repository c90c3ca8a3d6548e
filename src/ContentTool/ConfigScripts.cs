using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Loads the config tables, which are Lua scripts, in the same way as the game does at startup.</summary>
internal sealed partial class ConfigScripts : IDisposable
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";
    private const string Tables = Folder + "Config/";

    /// <summary>
    /// A Lua script that loads the tables and reports two kinds of mistakes. Undefined names are errors: without this check, a string
    /// without quotes would silently become nil. Infinite loops are stopped, because they would hang the build.
    /// </summary>
    private static ReadOnlySpan<byte> Run => """
        setmetatable(_G, {__index = function(_, name) error("unknown name " .. name .. ": strings need quotes, and variables a \"local\"", 2) end})
        -- JIT-compiled code doesn't call hooks.
        jit.off()
        -- The hook is called after 20 million instructions. The game's own tables take only 25,000.
        debug.sethook(function()
          -- Report the line of the file's main chunk, not of a function called by the loop.
          local level = 2
          while debug.getinfo(level, "S").what ~= "main" do level = level + 1 end
          error("infinite loop: look for it here, or in a function that this line calls", level)
        end, "", 20000000)
        require "Config.Tables"
        debug.sethook()
        setmetatable(_G, nil)
        """u8;

    private readonly string _projectFolder;
    private readonly LuaState? _scripts;
    private readonly List<string> _unused = [];
    private string? _error;

    public ConfigScripts(string projectFolder)
    {
        _projectFolder = projectFolder;
        if (!File.Exists($"{projectFolder}/{Folder}Config/Tables.lua")) return;

        (Action<string>? errorOutput, Func<string, byte[]?>? loader) = (LuaState.ErrorOutput, LuaState.Loader);
        // Only keep the first line, because the others are the stack trace.
        LuaState.ErrorOutput = error => _error = ScriptCheck.Explain(error.Split('\n')[0].TrimEnd(':'));
        HashSet<string> read = [];
        LuaState.Loader = module => PathOf(module) is var path && File.Exists($"{projectFolder}/{path}") && read.Add(path) ? File.ReadAllBytes($"{projectFolder}/{path}") : null;
        _scripts = new LuaState();
        _scripts.Load(Run, nameof(ConfigScripts)).Call();
        (LuaState.ErrorOutput, LuaState.Loader) = (errorOutput, loader);
        // After an error, the remaining files weren't loaded either.
        if (_error == null) _unused.AddRange(FindUnused(projectFolder, read));
    }

    /// <summary>Returns warnings about files in the folder Config that are never loaded.</summary>
    /// <param name="read">The files that were loaded together with the tables.</param>
    private static IEnumerable<string> FindUnused(string projectFolder, HashSet<string> read)
    {
        string[] files = [.. Directory.EnumerateFiles($"{projectFolder}/{Folder}", "*.lua", new EnumerationOptions { RecurseSubdirectories = true }).Select(file => Path.GetRelativePath(projectFolder, file)).Order(StringComparer.Ordinal)];
        // The scripts in "read" have already run, so everything that they load is in "read", too.
        string others = string.Concat(files.Where(file => !read.Contains(file)).Select(file => File.ReadAllText($"{projectFolder}/{file}"))).Replace('/', '.');
        return from file in files
               where file.StartsWith(Tables, StringComparison.Ordinal) && !read.Contains(file)
               let name = Path.ChangeExtension(file[Tables.Length..], null).Replace('/', '.')
               // Skip files that other scripts load, even if the name is built at run time, as in "Config." .. name or "Config.%s".
               where !Regex.IsMatch(others, $"""["']Config\.(?:{Regex.Escape(name)}\b|[\w.]*(?:%|["']\s*\.\.))""")
               select $"{file}: is never loaded: add require \"Config.Merge\" {{ \"{name}\" }} to Config/Mods.lua, or delete the file";
    }

    /// <summary>
    /// Checks the tables and logs all errors with file, row and key. The tables are checked twice, before and after the maps are baked.
    /// Only the second call passes <paramref name="assetExists"/> and logs warnings, so that each warning appears once. After an error in
    /// the first call, there is no second one.
    /// </summary>
    /// <inheritdoc cref="ConfigCheck.Run"/>
    /// <returns>The tables, or null if there are errors.</returns>
    public GameConfig? Check(Predicate<string>? assetExists = null)
    {
        GameConfig tables = new();
        if (_scripts == null) return tables;
        List<string> warnings = [];
        List<string> mistakes = _error != null ? [_error] : ConfigCheck.Run(_scripts, tables, assetExists, warnings);
        foreach (string mistake in mistakes) EngineLog.Write(LogKind.Error, FromProject(mistake));
        if (assetExists != null || mistakes.Count > 0) WarnOfUnused();
        foreach (string warning in assetExists == null ? [] : warnings) EngineLog.Write(LogKind.Warning, FromProject(warning));
        return mistakes.Count == 0 ? tables : null;
    }

    /// <summary>Warns about files in the folder Config that are never loaded. This often explains errors in other files.</summary>
    public void WarnOfUnused()
    {
        foreach (string warning in _unused) EngineLog.Write(LogKind.Warning, warning);
    }

    public void Dispose() => _scripts?.Dispose();

    private string FromProject(string mistake) =>
        mistake.StartsWith("Config/", StringComparison.Ordinal) ? Folder + RowOfMistake().Replace(mistake, row => row.Value + LineOf(row))
        : ModuleOfError().Replace(mistake, module => PathOf(module.Groups[1].Value));

    /// <summary>
    /// Returns a colon and the line number of a table row, or an empty string if it isn't found. Lua doesn't store where a row was defined,
    /// so this searches the file for the name of the list, and then for the row's id.
    /// </summary>
    private string LineOf(Match row)
    {
        string text = File.ReadAllText($"{_projectFolder}/{Folder}{row.Value}");
        Match found = Regex.Match(text, $@"\b{row.Groups["part"]} *=.*?\bid *= *{row.Groups["id"]}\b", RegexOptions.Singleline);
        return found.Success ? $":{text.AsSpan(0, found.Index + found.Length).Count('\n') + 1}" : "";
    }

    private static string PathOf(string module) => $"{Folder}{module.Replace('.', '/')}.lua";

    /// <summary>
    /// Matches the file name at the start of messages like "Config/Items.lua: items[id 101]: ...", and captures the list and the id.
    /// </summary>
    [GeneratedRegex(@"^Config/[\w/]+\.lua(?=: (?<part>\w+)\[id (?<id>\d+)\])")]
    private static partial Regex RowOfMistake();

    /// <summary>Matches the module name at the start of Lua errors like "Config.Items:12: ...".</summary>
    [GeneratedRegex(@"^(?:require: )?([\w.]+)(?=:\d+: )")]
    private static partial Regex ModuleOfError();
}
