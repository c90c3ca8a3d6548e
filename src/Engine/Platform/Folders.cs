using System;
using System.IO;

namespace Zorva.Engine;

/// <summary>The program's folders, without a trailing slash. Available before the engine starts.</summary>
public static class Folders
{
    /// <summary>The folder with the content. If the game is started from the project's folder, this is the subfolder "Assets".</summary>
    public static string ApplicationData { get; set; } = FindAssets();

    /// <summary>The folder with content that is shipped as plain files.</summary>
    public static string StreamingAssets { get; set; } = ApplicationData + "/StreamingAssets";

    public static string TemporaryCache { get; set; } = Path.TrimEndingDirectorySeparator(Path.GetTempPath()) + "/Zorva";

    /// <summary>The folder for data that the game stores permanently.</summary>
    public static string PersistentData { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify) + "/Zorva";

    /// <summary>
    /// Searches the program's folder and those above it. A program outside the project uses the project's content if it is started there, or
    /// else the content that was published with it.
    /// </summary>
    private static string FindAssets() =>
        FindAssets(AppContext.BaseDirectory) ?? FindAssets(Environment.CurrentDirectory) ?? Path.Combine(AppContext.BaseDirectory, "Assets");

    private static string? FindAssets(string start)
    {
        for (string? folder = start; folder != null; folder = Path.GetDirectoryName(folder))
        {
            string assets = Path.Combine(folder, "Assets");
            if (Directory.Exists(Path.Combine(assets, "Zorva"))) return assets;
        }
        return null;
    }
}
