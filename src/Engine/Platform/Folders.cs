using System;
using System.IO;

namespace Zorva.Engine;

/// <summary>The folders of the program, as texts without a slash at the end. Readable before the engine starts.</summary>
public static class Folders
{
    /// <summary>The content: in a run from the project tree its folder "Assets".</summary>
    public static string ApplicationData { get; set; } = FindAssets();

    /// <summary>Content that comes with the program as plain files.</summary>
    public static string StreamingAssets { get; set; } = ApplicationData + "/StreamingAssets";

    public static string TemporaryCache { get; set; } = Path.TrimEndingDirectorySeparator(Path.GetTempPath()) + "/Zorva";

    /// <summary>What the program writes and finds again at its next start.</summary>
    public static string PersistentData { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify) + "/Zorva";

    private static string FindAssets()
    {
        for (string? folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            string assets = Path.Combine(folder, "Assets");
            if (Directory.Exists(Path.Combine(assets, "Zorva"))) return assets;
        }
        return Path.Combine(AppContext.BaseDirectory, "Assets");
    }
}
