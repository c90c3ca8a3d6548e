using System.IO;
using System.Runtime.CompilerServices;
using BenchmarkDotNet.Attributes;
using Game;
using QVEngine;

namespace Zorva.Bench;

/// <summary>Loading all config tables. Must take less than 50 ms.</summary>
[MemoryDiagnoser]
public class ConfigBench
{
    private LuaState _scripts = null!;

    [GlobalSetup]
    public void Setup() => _scripts = RunScripts();

    [Benchmark]
    public GameConfig FromFilesToRecords()
    {
        using LuaState scripts = RunScripts();
        return Load(scripts);
    }

    [Benchmark]
    public GameConfig RecordsAlone() => Load(_scripts);

    private static GameConfig Load(LuaState scripts)
    {
        var config = new GameConfig();
        new ConfigManager(config, scripts).Load();
        return config;
    }

    private static LuaState RunScripts([CallerFilePath] string here = "")
    {
        string folder = Path.Combine(Path.GetDirectoryName(here)!, "../Assets/Zorva/LuaScript");
        LuaState.Loader = module => File.ReadAllBytes(Path.Combine(folder, module.Replace('.', '/') + ".lua"));
        var scripts = new LuaState();
        scripts.Load("require 'Config.Tables'"u8, "bench.lua").Call();
        return scripts;
    }
}
