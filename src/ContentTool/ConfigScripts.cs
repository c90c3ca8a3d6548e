using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>The scripts that hold the configuration tables, run as the game runs them when it starts.</summary>
internal sealed partial class ConfigScripts : IDisposable
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";
    private const string Tables = Folder + "Config/";

    /// <summary>A text without quotes would be taken for a name, and its key for one that isn't there. An endless loop would hang the build.</summary>
    private static ReadOnlySpan<byte> Run => """
        setmetatable(_G, {__index = function(_, name) error("nothing is named " .. name .. ": a text needs quotes, a name of the file's own \"local\"", 2) end})
        -- All tables of the game take 25000 steps. Compiled code would run past the hook.
        jit.off()
        debug.sethook(function()
          -- The file that is being read, and not a function that its loop calls.
          local level = 2
          while debug.getinfo(level, "S").what ~= "main" do level = level + 1 end
          error("this never ends: look for an endless loop here, or in what this line calls", level)
        end, "", 20000000)
        require "Config.Tables"
        debug.sethook()
        setmetatable(_G, nil)
        """u8;

    private readonly string _projectFolder;
    private readonly LuaState? _scripts;
    private readonly List<string> _idle = [];
    private string? _error;

    public ConfigScripts(string projectFolder)
    {
        _projectFolder = projectFolder;
        if (!File.Exists($"{projectFolder}/{Folder}Config/Tables.lua")) return;

        (Action<string>? errorOutput, Func<string, byte[]?>? loader) = (LuaState.ErrorOutput, LuaState.Loader);
        // Below the first line is the way to it.
        LuaState.ErrorOutput = error => _error = ScriptCheck.Explain(error.Split('\n')[0].TrimEnd(':'));
        HashSet<string> read = [];
        LuaState.Loader = module => PathOf(module) is var path && File.Exists($"{projectFolder}/{path}") && read.Add(path) ? File.ReadAllBytes($"{projectFolder}/{path}") : null;
        _scripts = new LuaState();
        _scripts.Load(Run, nameof(ConfigScripts)).Call();
        (LuaState.ErrorOutput, LuaState.Loader) = (errorOutput, loader);
        _idle.AddRange(FindIdle(projectFolder, read));
    }

    /// <summary>Tables that were written and forgotten: nothing reads them.</summary>
    private static IEnumerable<string> FindIdle(string projectFolder, HashSet<string> read)
    {
        string[] files = [.. Directory.EnumerateFiles($"{projectFolder}/{Folder}", "*.lua", new EnumerationOptions { RecurseSubdirectories = true }).Select(file => Path.GetRelativePath(projectFolder, file)).Order(StringComparer.Ordinal)];
        string others = string.Concat(files.Where(file => file != Tables + "Tables.lua").Select(file => File.ReadAllText($"{projectFolder}/{file}"))).Replace('/', '.');
        return from file in files
               where file.StartsWith(Tables, StringComparison.Ordinal) && !read.Contains(file)
               let name = Path.ChangeExtension(file[Tables.Length..], null).Replace('/', '.')
               // A script may also put the name together: "Config." .. name, or "Config.%s".
               where !Regex.IsMatch(others, $"""["']Config\.(?:{Regex.Escape(name)}\b|[\w.]*(?:%|["']\s*\.\.))""")
               select $"{file}: nothing reads it: list \"{name}\" in Config/Tables.lua, or delete it";
    }

    /// <summary>
    /// Tells the log what is wrong: the file from the project's folder on, then row and key. What is only doubtful is told
    /// when all is looked through, assets included, and not also when the maps are baked.
    /// </summary>
    /// <inheritdoc cref="ConfigCheck.Run"/>
    /// <returns>The tables as records; nothing when something is wrong.</returns>
    public GameConfig? Check(Predicate<string>? assetExists = null)
    {
        GameConfig tables = new();
        if (_scripts == null) return tables;
        List<string> warnings = _error != null ? [] : [.. _idle];
        List<string> mistakes = _error != null ? [_error] : ConfigCheck.Run(_scripts, tables, assetExists, warnings);
        foreach (string mistake in mistakes) EngineLog.Write(LogKind.Error, FromProject(mistake));
        if (assetExists == null) warnings.Clear();
        foreach (string warning in warnings) EngineLog.Write(LogKind.Warning, FromProject(warning));
        return mistakes.Count == 0 ? tables : null;
    }

    public void Dispose() => _scripts?.Dispose();

    private string FromProject(string mistake) =>
        mistake.StartsWith("Config/", StringComparison.Ordinal) ? Folder + RowOfMistake().Replace(mistake, row => row.Value + LineOf(row))
        : ModuleOfError().Replace(mistake, module => PathOf(module.Groups[1].Value));

    /// <summary>Lua doesn't know where a table was written: its id stands somewhere behind the name of its part.</summary>
    private string LineOf(Match row)
    {
        string text = File.ReadAllText($"{_projectFolder}/{Folder}{row.Value}");
        Match found = Regex.Match(text, $@"\b{row.Groups["part"]} *=.*?\bid *= *{row.Groups["id"]}\b", RegexOptions.Singleline);
        return found.Success ? $":{text.AsSpan(0, found.Index + found.Length).Count('\n') + 1}" : "";
    }

    private static string PathOf(string module) => $"{Folder}{module.Replace('.', '/')}.lua";

    /// <summary>The file, before the part and the id.</summary>
    [GeneratedRegex(@"^Config/[\w/]+\.lua(?=: (?<part>\w+)\[id (?<id>\d+)\])")]
    private static partial Regex RowOfMistake();

    /// <summary>Lua calls a file by the name that "require" was given.</summary>
    [GeneratedRegex(@"^(?:require: )?([\w.]+)(?=:\d+: )")]
    private static partial Regex ModuleOfError();
}
