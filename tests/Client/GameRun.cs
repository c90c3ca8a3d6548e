using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Threading;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Starts the whole game without a window, with unpacked content, and waits for the main menu.</summary>
internal sealed partial class GameRun : IDisposable
{
    private readonly string _folder = Environment.CurrentDirectory, _content = Folders.ApplicationData;
    private bool _hasRelay;

    /// <param name="project">The project folder with the content to use. By default, the game's own.</param>
    public GameRun(string? project = null)
    {
        if (project != null)
        {
            Folders.ApplicationData = project + "/Assets";
            Resources.Source = null;
        }
        EngineSystem.s_ins = null;
        // Discard the previous test's battle. Otherwise, tests that wait for a logic frame would continue too early.
        Battle.Forget();
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        Loop = new EngineLoop(new NullBackend(), new EngineOptions { Platform = Platform.WindowsEditor });
        Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        // Start without any saved settings, as on a new computer.
        Prefs.DeleteAll();
        Scene.Load("Boot");
        int frames = 0;
        Until(() =>
        {
            // A title screen may wait for a key.
            if (!Loop.IsLoading && ++frames % 60 == 0) Backend.Input.AddRange([new(RawInputKind.KeyDown, (int)Key.Enter), new(RawInputKind.KeyUp, (int)Key.Enter)]);
            return Shows("MainMenu");
        }, "the main menu is open");
    }

    public EngineLoop Loop { get; }

    public NullBackend Backend => (NullBackend)Loop.Backend;

    /// <summary>Runs Lua code, and fails if it has an error, for example because a script that it needs has another name now.</summary>
    public void Run(string script)
    {
        EngineSystem.Instance!.LuaScriptManager.DoString($"has_run, run_error = pcall(function() {script}\nend)");
        if (Get("has_run") is false) throw new InvalidOperationException($"{Get("run_error")}\nThis was the script: {script}");
    }

    public object? Get(string name) => EngineSystem.Instance!.LuaScriptManager.GetObject(name);

    /// <summary>Goes from the main menu into the lobby of a relay.</summary>
    public void Join(string relay)
    {
        _hasRelay = true;
        StartOptions.server = relay;
        Run("require('UI.MainMenu').close() require('Together').open()");
    }

    /// <summary>Leaves the battle or the lobby. The main menu opens again.</summary>
    public void Leave() => Run("require('Play').leave()");

    public void UntilMenu() => Until(static () => Shows("MainMenu"));

    /// <param name="expected">What the condition means, for the error message. By default, its code.</param>
    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string expected = "") => Patience.Until(condition, () =>
    {
        Loop.Step(1 / 30f);
        // The game gives up reconnecting after a few thousand rendered frames. Without this pause, a slow relay couldn't respond in time.
        if (_hasRelay) Thread.Sleep(10);
    }, () => $"This didn't become true within two minutes: {expected}" + (Reason == null ? "" : $"\nThe menu shows: {Reason}"));

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++) Loop.Step(1 / 30f);
    }

    public void Dispose()
    {
        // Finish loading first. If it was interrupted, the battle would stay in memory.
        Until(() => !Loop.IsLoading);
        Loop.Dispose();
        Environment.CurrentDirectory = _folder;
        if (Folders.ApplicationData == _content) return;
        Folders.ApplicationData = _content;
        Resources.Source = null;
    }
}
