using System;
using System.IO;
using System.Threading;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>The whole game without a window, from its readable files, as far as its menu.</summary>
internal sealed partial class GameRun : IDisposable
{
    private readonly string _folder = Environment.CurrentDirectory;
    private bool _hasRelay;

    public GameRun()
    {
        EngineSystem.s_ins = null;
        // Or the battle of another test would be taken for the first of this game.
        GameLogic.s_logicFrame = 0;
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
        _hasRelay = true;
        StartOptions.server = relay;
        Run("require('UI.MainMenu').close() require('Together').open()");
    }

    public void Until(Func<bool> condition) => Patience.Until(condition, () =>
    {
        Loop.Step(1 / 30f);
        // The game gives up after some thousand pictures, which would else be over before a slow relay has said a word.
        if (_hasRelay) Thread.Sleep(10);
    });

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++) Loop.Step(1 / 30f);
    }

    public void Dispose()
    {
        // A load that is broken off would keep its battle in memory.
        Until(() => !Loop.IsLoading);
        Loop.Dispose();
        Environment.CurrentDirectory = _folder;
    }
}
