using System;
using System.Collections.Generic;
using System.IO;
using System.Text.RegularExpressions;
using Game;
using QVEngine;

namespace Zorva.ContentTool;

/// <summary>The scripts that hold the configuration tables, run as the game runs them when it starts.</summary>
internal sealed partial class ConfigScripts : IDisposable
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    private readonly LuaState? _scripts;
    private string? _error;

    public ConfigScripts(string projectFolder)
    {
        if (!File.Exists($"{projectFolder}/{Folder}Config/Tables.lua")) return;

        (Action<string>? errorOutput, Func<string, byte[]?>? loader) = (LuaState.ErrorOutput, LuaState.Loader);
        // Below the first line is the way to it.
        LuaState.ErrorOutput = error => _error = error.Split('\n')[0].TrimEnd(':');
        LuaState.Loader = module => PathOf(module) is var path && File.Exists($"{projectFolder}/{path}") ? File.ReadAllBytes($"{projectFolder}/{path}") : null;
        _scripts = new LuaState();
        _scripts.Load("require 'Config.Tables'"u8, nameof(ConfigScripts)).Call();
        (LuaState.ErrorOutput, LuaState.Loader) = (errorOutput, loader);
    }

    /// <summary>A line for each mistake: the file from the project's folder on, then row and key.</summary>
    /// <inheritdoc cref="ConfigCheck.Run"/>
    public List<string> Check(Predicate<string>? assetExists = null, List<string>? warnings = null)
    {
        if (_scripts == null) return [];
        List<string> doubts = [];
        List<string> mistakes = _error != null ? [_error] : ConfigCheck.Run(_scripts, assetExists, doubts);
        warnings?.AddRange(doubts.ConvertAll(FromProject));
        return mistakes.ConvertAll(FromProject);
    }

    /// <summary>The tables as records.</summary>
    public GameConfig Read()
    {
        GameConfig config = new();
        if (_scripts == null) return config;
        ConfigManager tables = new(config, _scripts);
        tables.Load();
        tables.loadHoleMetas();
        return config;
    }

    public void Dispose() => _scripts?.Dispose();

    private static string FromProject(string mistake) =>
        mistake.StartsWith("Config/", StringComparison.Ordinal) ? Folder + mistake
        : ModuleOfError().Replace(mistake, module => PathOf(module.Groups[1].Value));

    private static string PathOf(string module) => $"{Folder}{module.Replace('.', '/')}.lua";

    /// <summary>Lua calls a file by the name that "require" was given.</summary>
    [GeneratedRegex(@"^(?:require: )?([\w.]+)(?=:\d+: )")]
    private static partial Regex ModuleOfError();
}
