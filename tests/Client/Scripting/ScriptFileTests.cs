/*
 * Tests how Lua script files reach the engine: encrypted in a shipped bundle, or as plain files in
 * development mode. Ship writes the encrypted entries, and LoadScriptBundle then loads the
 * indices, creates the file cache and loads the bundle, in that order. RunInDevelopmentMode
 * instead writes plain files to a temporary folder and runs the work there. The last test compares
 * BattleVersion.Current between both ways.
 */
using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public sealed class ScriptFileTests
{
    private const string InBundle = "Assets/Zorva/Resources/LuaScript";

    private static void CreateCache(FrameworkRun run) =>
        run.Engine.ResourceManager.CreateLuaFileCache(run.Engine.LuaBundleName, "LuaScript", InBundle);

    /// <summary>Ships a bundle of encrypted scripts, as the content tool does.</summary>
    private static void Ship(FrameworkRun run, string bundle, params (string Name, string Text)[] scripts)
    {
        run.Ship(bundle, []);
        using ZipArchive zip = ZipFile.Open($"{run.AppFolder}/{bundle}", ZipArchiveMode.Update);
        foreach ((string name, string text) in scripts)
        {
            // Latin-1 maps each character up to 255 to one byte, so compiled Lua code passed as a
            // string keeps its exact bytes.
            byte[] bytes = Encoding.Latin1.GetBytes(text);
            // Encrypts the array in place, so this has to happen before it is written to the
            // bundle.
            LuaFileCache.encryptLua(bytes);
            using Stream entry = zip.CreateEntry($"{InBundle}/{name}.bytes").Open();
            entry.Write(bytes);
        }
    }

    private static void LoadScriptBundle(FrameworkRun run)
    {
        run.LoadIndices();
        CreateCache(run);
        // The callback takes a reference on each loaded bundle before it passes the result on to
        // Finish.
        run.Finish<LoadBundleTask>(callback => run.Engine.ResourceManager.LoadBundles([run.Engine.LuaBundleName], sender =>
        {
            foreach (BundleProxy proxy in ((LoadBundleTask)sender!).LoadedBundleList.Values) proxy.IncRefCount();
            callback(sender);
        }, null, includeDeps: false));
    }

    [Fact]
    public void Shipped_scripts_run_from_their_encrypted_bundle()
    {
        using FrameworkRun run = new();
        // The launcher is longer than 32 bytes, so both its first and its last block are
        // encrypted. The title script has 14 characters, less than one block. The dot in
        // 'menu.title' must lead to the entry menu/title.lua.
        Ship(run, run.Engine.LuaBundleName,
            ("Launcher.lua", "return require('menu.title') .. ' starts, and this text is longer than two blocks'"),
            ("menu/title.lua", "return 'Zorva'"));
        LoadScriptBundle(run);
        LuaScriptMgr scripts = run.Engine.LuaScriptManager;
        Assert.Equal("Zorva starts, and this text is longer than two blocks", scripts.DoFile("Launcher.lua"));

        using LogLines log = new();
        Assert.Null(scripts.DoFile("none.lua"));
        Assert.EndsWith($"Load Lua File Failed: Load none.lua: null TextAsset {InBundle}/none.lua.bytes at {run.Engine.LuaBundleName}", log[0]);

        // Without decryption the launcher is no valid Lua, which shows that the bundle really
        // holds encrypted bytes and that DoFile reads them anew.
        run.Engine.DecryptLuaBytecodeEnabled = false;
        Assert.Throws<LuaException>(() => scripts.DoFile("Launcher.lua"));

        run.Engine.ResourceManager.CloseLuaFileCache();
        Assert.Null(scripts.Loader);
    }

    [Fact]
    public void Compiled_scripts_run_from_the_shipped_bundle_but_not_from_a_custom_Lua_loader()
    {
        using FrameworkRun run = new();
        using LuaFunction compile = run.Engine.LuaScriptManager.MainLuaState.Load(
            "return (string.dump(function() return 5 end):gsub('.', function(c) return ('%02x'):format(c:byte()) end))"u8, "test");
        // The Lua script returns its bytecode as hex digits, so that no byte is changed by the
        // conversion to a C# string.
        string compiled = Encoding.Latin1.GetString(Convert.FromHexString((string)compile.Call()!));
        // The custom loader first puts the engine's loader back and then returns bytecode for
        // 'six'. That require fails inside pcall, and the later require of 'five' goes through the
        // engine's loader again, which accepts bytecode. The result is 5 followed by the error
        // message.
        Ship(run, run.Engine.LuaBundleName, ("five.lua", compiled), ("Launcher.lua", """
            local scripts = QVEngine.EngineSystem.Instance.LuaScriptManager
            local own, compiled = scripts.Loader, string.dump(function() return 6 end)
            scripts.Loader = function()
              scripts.Loader = own
              return compiled
            end
            local _, message = pcall(require, 'six')
            return require 'five' .. message
            """));
        LoadScriptBundle(run);
        Assert.Equal("5require: attempt to load chunk with wrong mode", run.Engine.LuaScriptManager.DoFile("Launcher.lua"));
    }

    /// <summary>
    /// The columns first and last give the number of bytes that may change at either end. The first
    /// block is encrypted from 17 bytes on and the last block from 33 on, where the two can no
    /// longer overlap.
    /// </summary>
    [Theory]
    [InlineData(16, 0, 0)]
    [InlineData(17, 16, 0)]
    [InlineData(32, 16, 0)]
    [InlineData(33, 16, 16)]
    [InlineData(100, 16, 16)]
    public void Encryption_changes_at_most_the_first_and_last_16_bytes_of_a_script(int length, int first, int last)
    {
        byte[] plain = [.. Enumerable.Range(0, length).Select(i => (byte)i)];
        byte[] bytes = [.. plain];
        LuaFileCache.encryptLua(bytes);
        for (int i = 0; i < length; i++)
        {
            bool inBlock = i < first || i >= length - last;
            if (!inBlock) Assert.Equal(plain[i], bytes[i]);
        }
        Assert.Equal(first > 0, !bytes.AsSpan(0, 16).SequenceEqual(plain.AsSpan(0, 16)));
        // At length 17, the last 16 bytes are bytes 1 to 16, which already differ because of the
        // first block. The length condition keeps this overlap from counting as an encrypted last
        // block.
        Assert.Equal(last > 0, !bytes.AsSpan(length - 16).SequenceEqual(plain.AsSpan(length - 16)) && length > 32);

        LuaFileCache.decryptLua(bytes);
        Assert.Equal(plain, bytes);
    }

    /// <summary>Runs a function in development mode, with unencrypted script files.</summary>
    private static T RunInDevelopmentMode<T>(Func<FrameworkRun, T> work, params (string Name, string Text)[] scripts)
    {
        string start = Directory.GetCurrentDirectory();
        string root = Directory.CreateTempSubdirectory("zorva-scripts-").FullName;
        try
        {
            // Development mode finds scripts relative to the current folder, which is shared by
            // the whole process. The files must exist before the engine starts.
            Directory.SetCurrentDirectory(root);
            foreach ((string name, string text) in scripts)
            {
                string path = "Assets/Zorva/LuaScript/" + name;
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.WriteAllText(path, text);
            }
            using FrameworkRun run = new(develops: true);
            CreateCache(run);
            return work(run);
        }
        finally
        {
            // Leaves the temporary folder before deleting it, since some systems refuse to delete
            // the current folder. The run has already been disposed at this point.
            Directory.SetCurrentDirectory(start);
            Directory.Delete(root, recursive: true);
        }
    }

    /// <summary>
    /// The text exceeds 16 bytes on purpose: if development mode decrypted it, its first block
    /// would be garbled and the script would not run.
    /// </summary>
    [Fact]
    public void In_development_mode_scripts_are_unencrypted_files() =>
        Assert.Equal("a script of more than sixteen bytes", RunInDevelopmentMode(run => run.Engine.LuaScriptManager.DoFile("Launcher.lua"), ("Launcher.lua", "return 'a script of more than sixteen bytes'")));

    [Fact]
    public void Players_need_the_same_battle_scripts_but_may_have_different_UI_scripts()
    {
        // Each call starts a new engine on its own folder, so versions are compared as if between
        // separate players.
        static int VersionOf(params (string, string)[] scripts) => RunInDevelopmentMode(_ => BattleVersion.Current, scripts);
        (string, string)[] game = [("Battle.lua", "return 1"), ("Config/Roles/Blade.lua", "return 2"), ("UI/Keys.lua", "return 3"), ("Launcher.lua", "return 4")];
        int version = VersionOf(game);
        // Keeps the battle script and the role config but changes the UI scripts, the launcher, a
        // script in Config/Develop and a text file. None of these may affect the version.
        Assert.Equal(version, VersionOf([.. game[..2], ("UI/Keys.lua", "return 5"), ("UI/Shop.lua", "return 6"), ("Launcher.lua", "require 'UI.Shop'"), ("Config/Develop/Look.lua", "return 8"), ("notes.txt", "")]));
        // A new battle script changes the version, even if no other script requires it yet.
        Assert.NotEqual(version, VersionOf([.. game, ("Rules.lua", "return 7")]));

        // A script that is added while the game is running only affects the version after a restart.
        Assert.Equal(version, RunInDevelopmentMode(_ =>
        {
            File.WriteAllText("Assets/Zorva/LuaScript/Rules.lua", "return 7");
            return BattleVersion.Current;
        }, game));

        using FrameworkRun player = new();
        // The same scripts in an encrypted bundle must give the version of the plain files. The
        // additional Battle.old.lua must neither change it nor cause a log line.
        Ship(player, player.Engine.LuaBundleName, [.. game, ("Battle.old.lua", "return 9")]);
        LoadScriptBundle(player);
        using LogLines log = new();
        Assert.Equal(version, BattleVersion.Current);
        Assert.Empty(log);
    }
}
