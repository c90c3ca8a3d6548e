/*
 * Supplies tests with config data that comes from Lua tables. Either constructor runs a script in
 * the Lua state that the object owns; Load, Check and Manager then work on that same state with a
 * config object made by them or by the caller.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A Lua state with config tables: those of the test game, or empty ones that a test fills.</summary>
internal sealed class TestTables : IDisposable
{
    /// <summary>
    /// The blank last line ends this text with a newline, so the script that a test appends starts
    /// on its own line.
    /// </summary>
    public const string Empty = """
        GlobalSkillConfig, PassiveSkillConfig, SkillConfig, ToolSkillConfig = {}, {}, {}, {}
        zorva_cfg = {
          match_cfg = {}, jedimode_cfg = {}, starmode_cfg = {}, star_drop_cfg = {}, role_cfg = {}, summon_cfg = {},
          skin_cfg = {}, dynamic_cfg = {}, hole_cfg = {}, bullet_cfg = {}, skillop_cfg = {}, skillop_tex_cfg = {},
          gen_rule_cfg = {}, gfx_cfg = {}, kv_cfg = {},
        }

        """;

    private readonly LuaState _scripts = new();

    /// <param name="script">Lua code that fills the empty tables.</param>
    public TestTables(string script) => Run(Empty + script);

    private TestTables()
    {
        // The loader is static and stays in place until Dispose clears it. The module name
        // 'Config.Tables' becomes the path Config/Tables.lua below the script folder.
        LuaState.Loader = module => File.ReadAllBytes($"{Folders.ApplicationData}/Zorva/LuaScript/{module.Replace('.', '/')}.lua");
        Run("require 'Config.Tables'");
    }

    public static TestTables OfTheTestGame() => new();

    public GameConfig Load()
    {
        var config = new GameConfig();
        Manager(config).Load();
        return config;
    }

    public List<string> Check(Predicate<string>? assetExists = null, List<string>? warnings = null) => ConfigCheck.Run(_scripts, new GameConfig(), assetExists, warnings);

    public ConfigManager Manager(GameConfig config) => new(config, _scripts);

    public void Dispose()
    {
        LuaState.Loader = null;
        _scripts.Dispose();
    }

    private void Run(string script) => _scripts.Load(Encoding.UTF8.GetBytes(script), "tables.lua").Call();
}
