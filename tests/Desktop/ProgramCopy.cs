using System;
using System.IO;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A copy of the program and its content, so that tests can change its files.</summary>
internal sealed class ProgramCopy : IDisposable
{
    /// <param name="content">The content folder. By default, that of the <see cref="TestGame"/>.</param>
    public ProgramCopy(string? content = null)
    {
        FolderCopy.Make(Path.GetDirectoryName(Original)!, Folder);
        FolderCopy.Make(content ?? Folders.ApplicationData, Folder + "/Assets");
    }

    /// <summary>The program itself, which runs the real game.</summary>
    public static string Original { get; } = BuiltProgram.Find("Desktop");

    public string Folder { get; } = Directory.CreateTempSubdirectory("zorva-").FullName;

    public string Program => Folder + "/Zorva.Desktop";

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
