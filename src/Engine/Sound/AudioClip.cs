using System;

namespace Zorva.Engine;

/// <summary>A sound or a piece of music: a whole file.</summary>
public sealed class AudioClip : Asset
{
    public AudioClip(string suffix, byte[] file)
    {
        Suffix = suffix;
        // Players read from it for as long as they play, so it may not move in memory.
        File = GC.AllocateUninitializedArray<byte>(file.Length, pinned: true);
        file.CopyTo(File, 0);
    }

    /// <summary>".ogg", ".wav" or ".mp3".</summary>
    public string Suffix { get; }

    public byte[] File { get; }
}
