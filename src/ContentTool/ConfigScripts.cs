using System;
using System.IO;
using Game;
using QVEngine;

namespace Zorva.ContentTool;

/// <summary>The scripts that hold the configuration tables, run as the game runs them when it starts.</summary>
internal sealed class ConfigScripts : IDisposable
{
    public ConfigScripts(string projectFolder)
    {
        string folder = $"{projectFolder}/{EngineConfig.LuaDevRelativePath}";
        if (!File.Exists(folder + "/Config/Tables.lua")) return;
        LuaState.Loader = module => File.ReadAllBytes($"{folder}/{module.Replace('.', '/')}.lua");
        State = new LuaState();
        State.Load("require 'Config.Tables'"u8, nameof(ConfigScripts)).Call();
        LuaState.Loader = null;
    }

    /// <summary>None where there are no tables.</summary>
    public LuaState? State { get; }

    /// <summary>The tables as records.</summary>
    public GameConfig Read()
    {
        GameConfig config = new();
        if (State == null) return config;
        ConfigManager tables = new(config, State);
        tables.Load();
        tables.loadHoleMetas();
        return config;
    }

    public void Dispose() => State?.Dispose();
}
