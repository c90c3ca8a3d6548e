/*
 * Checks the path from engine start to running scripts, in development mode with a project folder
 * and in released mode with shipped bundles. Most tests with their own scripts go through Boot,
 * which resets the engine system, adds the root objects and steps the loop until the script has
 * run. The other tests load the real Boot scene or use GameRun. The engine system, the
 * configuration and the current directory are shared by the whole process, so tests set them
 * before starting and restore the directory afterwards.
 */
using System;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class BootTests : IDisposable
{
    /// <summary>
    /// The hooks append their names to the global "calls", so a test can read the order of the
    /// calls from one string. The first line turns the global into a string, which tells the tests
    /// that the script has run.
    /// </summary>
    private const string HooksExceptFocus = """
        calls = ""
        function gameInit(steps) calls = calls .. "init " .. steps .. "," end
        function gameUpdate(delta) calls = calls .. "update," end
        function gameLateUpdate(delta) calls = calls .. "late," end
        function gameFixedUpdate(step) end
        function gamePause() calls = calls .. "pause," end
        function gameRelease() end
        """;
    private const string AllHooks = HooksExceptFocus + "\nfunction gameFocus() end";

    private readonly FrameworkRun _run = new();
    private LogLines? _log;

    public void Dispose() => _run.Dispose();

    private object? Global(string name) => EngineSystem.Instance!.LuaScriptManager.GetObject(name);

    /// <summary>
    /// Starts a new engine and steps it until isUp returns true. The caller owns the returned loop
    /// and has to dispose it.
    /// </summary>
    private EngineLoop Boot(Platform platform, Func<bool> isUp)
    {
        // Without this reset, GameInit would reuse the engine system that FrameworkRun has
        // created, as a test below shows.
        EngineSystem.s_ins = null;
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        EngineLoop loop = new(new NullBackend(), new EngineOptions { Platform = platform });
        _log = new LogLines();
        AddRoots();
        loop.StepUntil(isUp);
        return loop;
    }

    /// <summary>
    /// Builds by hand the two root objects that start the game, so that these tests don't need the
    /// Boot scene.
    /// </summary>
    private static void AddRoots()
    {
        new SceneObject("GameInit").Add<GameInit>();
        SceneObject root = new("MainGame");
        root.Add<GameConfig>();
        root.Add<GameMain>();
    }

    [Fact]
    public void In_development_mode_the_scripts_of_the_project_are_called_in_every_frame()
    {
        using ContentFolder content = new(("LuaScript/Launcher.lua", AllHooks), ("Version/Release_Android_AppVersion.bytes", "1.2.0"));
        string folder = Environment.CurrentDirectory;
        // In development mode the project is found through the current directory, so this must be
        // set before Boot and put back even if an assertion fails.
        Environment.CurrentDirectory = content.Root;
        try
        {
            EngineLoop loop = Boot(Platform.WindowsEditor, () => Global("calls") is string);
            // No resource version exists in this project, so that part stays empty.
            Assert.Equal($"[App: 1.2.0],[Res: ],[Build: {GameConst.s_versionBuild}]", GameConst.s_versionName);
            loop.Step(1 / 30f);
            // The hook receives the fixed step as 50.
            Assert.StartsWith("init 50,", (string)Global("calls")!);
            Assert.EndsWith("update,late,", (string)Global("calls")!);
            ((NullBackend)loop.Backend).Input.Add(new RawInput { Kind = RawInputKind.Paused });
            loop.Step(1 / 30f);
            // The pause hook runs before the update of the same frame.
            Assert.EndsWith("pause,update,late,", (string)Global("calls")!);
            loop.Dispose();
        }
        finally
        {
            Environment.CurrentDirectory = folder;
        }
    }

    [Fact]
    public void A_script_that_adds_a_listener_while_it_is_loading_receives_battle_events()
    {
        // The script registers its listener at the top level, before gameInit is called. So the
        // event manager must already exist when the scripts are loaded.
        const string Listener = "\nGame.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleKillComplete, function() killed = true end, false)";
        using ContentFolder content = new(("LuaScript/Launcher.lua", AllHooks + "\n" + TestTables.Empty + Listener));
        string folder = Environment.CurrentDirectory;
        Environment.CurrentDirectory = content.Root;
        try
        {
            using EngineLoop loop = Boot(Platform.WindowsEditor, () => Global("calls") is string);
            GameMain.s_eventManager.Send(EventMessageType.RoleKillComplete, null);
            Assert.Equal(true, Global("killed"));
        }
        finally
        {
            Environment.CurrentDirectory = folder;
        }
    }

    [Fact]
    public void The_game_starts_with_the_main_menu_where_the_player_can_quit()
    {
        using GameRun game = new();
        // Maps with holes need the hole types, which are loaded separately from the other tables.
        Assert.NotNull(GameMain.s_gameConfig.holeMetas.First());
        game.Frames(1);
        game.Click("MainMenu", "quit");
        int frame = Time.Frame;
        // If the click had no effect, this ends the game after one more frame.
        game.Backend.Input.Add(new RawInput(RawInputKind.Close));
        game.Loop.Run();
        // An equal frame number shows that Run returned because of the click, without the extra
        // frame that the close request would take.
        Assert.Equal(frame, Time.Frame);
    }

    [Fact]
    public void Missing_game_files_are_reported_on_the_screen()
    {
        EngineSystem.s_ins = null;
        using EngineLoop loop = new(new NullBackend(), new EngineOptions { Platform = Platform.Other });
        Scene.Load("Boot");
        // A platform other than the editor needs shipped files, and this test provides none.
        loop.StepUntil(() => Scene.FindAny("GameInitPanel")!.Child("Failure")!.Active);
    }

    /// <summary>Starts the game in development mode, and returns the message on the screen about why it can't start.</summary>
    private static string FailureIn(string project)
    {
        EngineSystem.s_ins = null;
        using EngineLoop loop = new(new NullBackend(), new EngineOptions { Platform = Platform.WindowsEditor });
        string folder = Environment.CurrentDirectory;
        Environment.CurrentDirectory = project;
        try
        {
            Scene.Load("Boot");
            SceneObject failure = Scene.FindAny("GameInitPanel")!.Child("Failure")!;
            loop.StepUntil(() => failure.Active);
            // A few more frames give a main menu the chance to open by mistake on top of the
            // message.
            for (int i = 0; i < 3; i++) loop.Step(1 / 30f);
            Assert.False(GameRun.Shows("MainMenu"), "The menu covers the message.");
            return failure.Get<Label>()!.Text;
        }
        finally
        {
            Environment.CurrentDirectory = folder;
        }
    }

    [Fact]
    public void In_development_mode_the_screen_shows_which_script_prevents_the_game_from_starting()
    {
        string project = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory(project + "/Assets/Zorva/LuaScript");
        File.WriteAllText(project + "/Assets/Zorva/LuaScript/Launcher.lua", "\nrequire 'Fed'");
        Assert.Equal("The game can't start:\nLauncher.lua:2: module 'Fed' not found", FailureIn(project));
        Directory.Delete(project, true);
    }

    [Fact]
    public void The_screen_shows_an_error_in_the_config_tables()
    {
        using ModScript mod = new("Config/Mods", "SkillConfig[1].cd = 'fast'");
        // The mod breaks a skill, but the error names the role table in which the bad value is
        // found. The project folder is the parent of the application data folder.
        Assert.Matches(@"Config/Roles/.*\.lua: skills.*cd: must be a number", FailureIn(Path.GetDirectoryName(Folders.ApplicationData)!));
    }

    [Theory, InlineData("Mods"), InlineData("UI/Mods")]
    public void The_screen_shows_an_error_in_a_mod(string script)
    {
        // The config tables are already loaded.
        using ModScript mod = new(script, "error('role ' .. Game.GameMain.s_gameConfig.roleMetas:Get(1).id)");
        // The number in the message is read from the role table, so it also proves that the mod
        // could access the loaded config.
        Assert.Contains("role 1", FailureIn(Path.GetDirectoryName(Folders.ApplicationData)!));
    }

    [Fact]
    public void A_rules_script_can_use_the_scripts_of_the_game()
    {
        using ModScript mod = new("Mods", "roles, entries = #require('Battle').skins(), #require('UI.MainMenu').ENTRIES");
        using GameRun game = new();
        // Lua numbers arrive as doubles. The patterns also fail on null, for example if the mod
        // did not run.
        Assert.True(game.Get("roles") is > 0.0 && game.Get("entries") is > 0.0);
    }

    [Fact]
    public void The_first_scene_contains_the_objects_that_battles_need()
    {
        using EngineLoop loop = new(new NullBackend(), new EngineOptions { Platform = Platform.WindowsEditor });
        Scene.Load("Boot");
        Assert.All(["UIRoot", "UGUIRoot", "HUGUIRoot", "UICamera", "MainCamera", "MainLight", "MainGame"], tag => Assert.NotNull(Scene.FindTag(tag)));
        // The UI camera converts pixels to positions in the UI, whose origin is the centre of the screen.
        Camera ofInterface = Scene.FindTag("UICamera")!.Get<Camera>()!;
        // With the origin in the centre, the screen position (0, 0) is minus half the design size,
        // and the centre plus (67, 125) is (67, 125) in the UI.
        Vector3 corner = new(EngineOptions.DesignSize / 2, 0), point = new(67, 125, 0);
        Assert.Equal(-corner, ofInterface.ScreenToWorld(Vector3.Zero));
        // The tolerance allows for rounding in the camera's matrices.
        Assert.Equal(point, ofInterface.ScreenToWorld(corner + point), (a, b) => Vector3.Distance(a, b) < 0.001f);
    }

    [Fact]
    public void A_released_game_runs_the_scripts_from_its_script_bundle()
    {
        _run.Ship("lua_32.bundle", [], ("Resources/LuaScript/Launcher.lua.bytes", AllHooks));
        // The released game reads this index from its own folder, so it has to be saved after the
        // bundle is shipped and before the start.
        _run.Index.Save(_run.AppFolder + "/Version/FileIndex.bytes");
        File.WriteAllText(_run.AppFolder + "/Version/Version.bytes", "1.2.0");
        Directory.CreateDirectory(Folders.PersistentData + "/Android/Version");
        // The data folder holds an older version than the app. The test expects the newer 1.2.0 to
        // be required.
        File.WriteAllText(Folders.PersistentData + "/Android/Version/Version.bytes", "1.1.9");

        using EngineLoop loop = Boot(Platform.Other, () => Global("calls") is string);
        Assert.Equal("1.2.0", EngineSystem.Instance!.RequiredVersion.ToString());
        Assert.Equal("Android", EngineSystem.Instance.RelativePath);
    }

    [Fact]
    public void The_scripts_are_not_initialized_if_one_of_their_hooks_is_missing()
    {
        _run.Ship("lua_32.bundle", [], ("Resources/LuaScript/Launcher.lua.bytes", HooksExceptFocus));
        _run.Index.Save(_run.AppFolder + "/Version/FileIndex.bytes");
        using EngineLoop loop = Boot(Platform.Other, () => Global("calls") is string);
        // The script has run when Boot returns, but a further frame is needed to see the update
        // hooks.
        loop.Step(1 / 30f);
        Assert.Contains("GameInit.initLua: Load 'Launcher.lua' failed, initLua call failed!", _log!);
        Assert.EndsWith("update,late,", (string)Global("calls")!);
        // Updates go on without gameFocus, but gameInit is not called.
        Assert.DoesNotContain("init", (string)Global("calls")!);
    }

    [Fact]
    public void A_starting_game_reuses_an_existing_engine_system()
    {
        _run.Ship("lua_32.bundle", [], ("Resources/LuaScript/Launcher.lua.bytes", AllHooks));
        _run.Index.Save(_run.AppFolder + "/Version/FileIndex.bytes");
        // The test doesn't use Boot here, because that would discard the existing engine system.
        _run.Engine.Platform = GameConst.platformAndroid;
        _log = new LogLines();
        AddRoots();
        _run.Loop.StepUntil(() => Global("calls") is string);
        Assert.Same(_run.Engine, EngineSystem.Instance);
        Assert.Contains("EngineSystem.RelativePath: Android", _log);
        Assert.DoesNotContain("Init EngineSystem success!", _log);
    }

    [Fact]
    public void Script_bundles_for_other_devices_are_not_downloaded()
    {
        _run.Engine.Platform = "Android";
        GameInit boot = new();
        string[] names = ["art.bundle", "lua_64.bundle", "lua_32.bundle"];
        Assert.Equal(["art.bundle", "lua_32.bundle"], boot.FilterDownload([.. names.Select(name => new AssetFileInfo(name))])!.Select(file => file.FileName));
        // A missing list stays null and does not become an empty one.
        Assert.Null(boot.FilterDownload(null));
    }
}
