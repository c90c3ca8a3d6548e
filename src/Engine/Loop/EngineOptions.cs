using System;
using System.IO;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Options for starting the engine. They can't be changed afterwards.</summary>
public sealed record EngineOptions
{
    /// <summary>The screen size in pixels for which the game's UI is designed.</summary>
    public static Vector2 DesignSize => new(1334, 750);

    /// <summary>The key that toggles full screen.</summary>
    public static Key FullScreenKey => Key.F11;

    /// <summary>
    /// The default value of <see cref="Platform"/>. If the game is started from the project's folder, this is an editor platform, on which
    /// content is loaded from source files.
    /// </summary>
    public static Platform DefaultPlatform { get; set; } =
        Directory.Exists(Folders.ApplicationData + "/Zorva") ? OperatingSystem.IsMacOS() ? Platform.MacEditor : Platform.WindowsEditor
        : OperatingSystem.IsWindows() ? Platform.WindowsPlayer
        : Platform.Other;

    public string Title { get; init; } = "Zorva";

    public Vector2 WindowSize { get; init; } = DesignSize;

    public Platform Platform { get; init; } = DefaultPlatform;
}
