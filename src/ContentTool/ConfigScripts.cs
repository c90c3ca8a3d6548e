using System;
using System.Collections.Generic;
using System.IO;
using Game;
using QVEngine;

namespace Zorva.ContentTool;

/// <summary>The scripts that hold the configuration tables, run as the game runs them when it starts.</summary>
internal sealed class ConfigScripts : IDisposable
{
    private readonly LuaState? _scripts;
    private string? _error;

    public ConfigScripts(string projectFolder)
    {
        string folder = $"{projectFolder}/{EngineConfig.LuaDevRelativePath}";
        if (!File.Exists(folder + "/Config/Tables.lua")) return;

        Action<string>? errorOutput = LuaState.ErrorOutput;
        // Below the first line is the way to it.
        LuaState.ErrorOutput = error => _error = error.Split('\n')[0];
        LuaState.Loader = module => File.ReadAllBytes($"{folder}/{module.Replace('.', '/')}.lua");
        _scripts = new LuaState();
        _scripts.Load("require 'Config.Tables'"u8, nameof(ConfigScripts)).Call();
        LuaState.Loader = null;
        LuaState.ErrorOutput = errorOutput;
    }

    /// <inheritdoc cref="ConfigCheck.Run"/>
    public List<string> Check(Predicate<string>? assetExists = null)
    {
        if (_error != null) return [_error];
        return _scripts == null ? [] : ConfigCheck.Run(_scripts, assetExists);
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
}
