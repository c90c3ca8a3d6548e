using System;
using System.IO;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>What the program decides before the engine starts.</summary>
public sealed record EngineOptions
{
    /// <summary>The size in pixels that the game's screens are laid out for.</summary>
    public static Vector2 DesignSize => new(1334, 750);

    /// <summary>A run from the project tree counts as one in an editor, which reads content as plain files.</summary>
    public static Platform DefaultPlatform { get; set; } =
        Directory.Exists(Folders.ApplicationData + "/Zorva") ? OperatingSystem.IsMacOS() ? Platform.MacEditor : Platform.WindowsEditor
        : OperatingSystem.IsWindows() ? Platform.WindowsPlayer
        : Platform.Other;

    public string Title { get; init; } = "Zorva";

    public Vector2 WindowSize { get; init; } = DesignSize;

    public Platform Platform { get; init; } = DefaultPlatform;
}
