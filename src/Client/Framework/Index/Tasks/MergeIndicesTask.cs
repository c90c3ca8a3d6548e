using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Appends a downloaded index to the index of the installed patches.</summary>
/// <param name="ver">The version for entries that have none.</param>
public sealed class MergeIndicesTask(string mainFile, string newFile, Version? ver) : CoroutineTask
{
    public event EngineEventHandler? FinishedEvent;

    public string MainFile { get; } = mainFile;
    public string NewFile { get; } = newFile;
    public Version? Version { get; } = ver;
    public bool Success { get; private set; }
    public string? Error { get; private set; }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        ReadFileIndicesTask read = new(NewFile);
        read.Run();
        while (!read.IsDone) yield return null;
        if (read.FileIndices is not { } indices)
        {
            Log.LogError(Error = "MergeIndicesTask Read No AssetFileIndices In " + NewFile);
            yield break;
        }

        foreach (AssetFileInfo entry in indices.AssetList)
        {
            if (Version.IsNullOrEmpty(entry.Version)) entry.Version = Version;
        }
        Log.LogInfo($"MergeIndices: Read {indices.AssetList.Count} Indices to Version {Version} From {NewFile} ");

        WriteFileIndicesTask write = new(MainFile, indices);
        write.Run();
        while (!write.IsDone) yield return null;
        Success = write.Success;
        if (Success) Log.LogInfo("Success MergeIndices");
        else Log.LogError(Error = "MergeIndicesTask Write Failed To " + MainFile);
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);
}
