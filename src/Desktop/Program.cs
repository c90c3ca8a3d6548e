using System;
using System.Globalization;
using System.IO;
using System.Threading.Tasks;
using Game;
using Zorva.Engine;

namespace Zorva.Desktop;

internal static class Program
{
    private static int Main(string[] arguments)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            ProgramOptions options = ProgramOptions.Read(arguments);
            if (!options.ShowsHelp) return Play(options) ? 0 : 1;
            Console.WriteLine(ProgramOptions.Help);
            return 0;
        }
        catch (Exception e) when (e is ArgumentException or PlatformNotSupportedException)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
    }

    /// <summary>Runs the game. If the scene can't be loaded or a screenshot can't be saved, logs the reason and returns false.</summary>
    private static bool Play(ProgramOptions options)
    {
        EngineOptions.DefaultPlatform = options.Develops ? Platform.WindowsEditor : OperatingSystem.IsWindows() ? Platform.WindowsPlayer : Platform.Other;
        // With --develop, the game loads files by paths that are relative to the project folder.
        if (options.Develops) Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        // Loads the client's assembly, because scenes refer to its components by name.
        GC.KeepAlive(typeof(GameInit));
        // Write only warnings and errors to the terminal. The log file contains everything.
        EngineLog.IsQuiet = true;
        // The log is written to standard output by default. With --develop, the output of scripts is written there, too. Otherwise, write
        // the log to standard error.
        if (options.Develops) QVEngine.LuaState.Printed = Console.WriteLine;
        else EngineLog.Output = Console.Error;
        SetStartOptions(options);
        if (options.IsHeadless) return PlayUnseen(options);
        // Load the scene in the background while the window opens.
        Task<SceneObject?> scene = Task.Run(() => Resources.FindScene(options.Scene));
        var engine = new EngineOptions();
        var window = new Window(engine.Title, engine.WindowSize);
        scene.Wait();
        using var loop = new EngineLoop(window, engine);
        if (scene.Result == null) return false;
        if (Font.Default.Files.Count == 0) EngineLog.Write(LogKind.Error, $"No text can be displayed, because none of these fonts exists: {string.Join(", ", Font.DefaultFiles)}. Install the package fonts-dejavu-core.");
        if (options.Picture != null) window.SaveScreenshot(options.Picture, options.Frames);
        Begin(scene.Result);
        if (!window.IsAntialiased) EngineLog.Write(LogKind.Plain, "Antialiasing is off, because there is no graphics card and the CPU has few cores.");
        if (options.Show != null) Showcase.Show(options);
        loop.Run();
        return window.ScreenshotSaved;
    }

    private static void Begin(SceneObject scene)
    {
        Scene.Load(scene);
        if (LogManager.Instance.OutPath.Length > 0) Console.Error.WriteLine("Log file: " + LogManager.Instance.OutPath);
    }

    private static void SetStartOptions(ProgramOptions options)
    {
        if (options.Name != null)
        {
            StartOptions.playerName = options.Name;
            // Use a separate folder for each name, so that several clients on one machine don't share settings, logs and replays.
            Folders.PersistentData += "/" + options.Name;
        }
        StartOptions.server = options.Server ?? StartOptions.server;
        StartOptions.password = options.Password;
        StartOptions.join = options.Join ?? "";
        StartOptions.wander = options.Wander;
        StartOptions.isHeadless = options.IsHeadless;
    }

    /// <summary>
    /// Runs the game without a window and prints the battle's result. Returns false if the scene can't be loaded or the battle has no
    /// result.
    /// </summary>
    private static bool PlayUnseen(ProgramOptions options)
    {
        using (var loop = new EngineLoop(new NullBackend(), new EngineOptions()))
        {
            if (Resources.FindScene(options.Scene) is not { } scene) return false;
            Begin(scene);
            loop.Run();
        }
        if (StartOptions.lastLine.Length == 0) return false;
        Console.WriteLine(StartOptions.lastLine);
        return true;
    }
}
