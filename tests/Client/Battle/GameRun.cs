using System;
using System.IO;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>The whole game without a window, from its readable files, as far as its menu.</summary>
internal sealed partial class GameRun : IDisposable
{
    private readonly string _folder = Environment.CurrentDirectory;
    private readonly Func<string, byte[]?>? _loader = LuaState.Loader;

    public GameRun()
    {
        EngineSystem.s_ins = null;
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        Loop = new EngineLoop(new NullBackend(), new EngineOptions { Platform = Platform.WindowsEditor });
        Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        // For somebody who has never played.
        Prefs.DeleteAll();
        Scene.Load("Boot");
        Until(() => Scene.Find("UIRoot/MainMenu").Exists());
    }

    public EngineLoop Loop { get; }

    public void Run(string script) => EngineSystem.Instance!.LuaScriptManager.DoString(script);

    public object? Get(string name) => EngineSystem.Instance!.LuaScriptManager.GetObject(name);

    /// <summary>From the menu into the room of a relay.</summary>
    public void Join(string relay)
    {
        StartOptions.server = relay;
        Run("require('UI.MainMenu').close() require('Together').open()");
    }

    public void Until(Func<bool> condition) => Patience.Until(condition, () => Loop.Step(1 / 30f));

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++) Loop.Step(1 / 30f);
    }

    public void Dispose()
    {
        GameMain.s_gameMain?.Destroy();
        GameMain.s_gameMain?.AfterAccount();
        // A load that is broken off would keep its battle in memory.
        Until(() => !Loop.IsLoading);
        // Its switches are those of the next battle.
        GameLogic.s_replayEnable = GameLogic.s_standAlone = Battle.Current.setup.withoutViews = false;
        Loop.Dispose();
        EngineSystem.s_ins = null;
        // It would keep this game's scripts and all that they know.
        LuaState.Loader = _loader;
        Environment.CurrentDirectory = _folder;
    }
}
