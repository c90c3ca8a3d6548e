using System;
using System.Globalization;
using System.IO;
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
            if (options.ShowsHelp) Console.WriteLine(ProgramOptions.Help);
            else Play(options);
            return 0;
        }
        catch (Exception e) when (e is ArgumentException or PlatformNotSupportedException)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
    }

    private static void Play(ProgramOptions options)
    {
        var engine = new EngineOptions { Platform = options.Develops ? Platform.WindowsEditor : OperatingSystem.IsWindows() ? Platform.WindowsPlayer : Platform.Other };
        // Paths of a develop run begin at the project's folder.
        if (options.Develops) Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        var window = new Window(engine.Title, engine.WindowSize);
        using var loop = new EngineLoop(window, engine);
        if (options.Picture != null) window.SavePicture(options.Picture, options.Frames);
        // Scenes name the client's components, so its assembly must be there.
        GC.KeepAlive(typeof(GameInit));
        Scene.Load(options.Scene);
        loop.Run();
    }
}
