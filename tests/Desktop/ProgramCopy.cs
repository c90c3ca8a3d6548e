using System;
using System.IO;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A copy of the program and its content, for tests that damage some of its files.</summary>
internal sealed class ProgramCopy : IDisposable
{
    public ProgramCopy()
    {
        FolderCopy.Make(Path.GetDirectoryName(WindowTests.ProgramPath())!, Folder);
        FolderCopy.Make(Folders.ApplicationData, Folder + "/Assets");
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("zorva-").FullName;

    public string Program => Folder + "/Zorva.Desktop";

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
