using System;

namespace Zorva.Engine;

/// <summary>A sound or music file.</summary>
public sealed class AudioClip : Asset
{
    public AudioClip(string suffix, byte[] file)
    {
        Suffix = suffix;
        // Pinned, because the native audio player reads from this memory while playing.
        File = GC.AllocateUninitializedArray<byte>(file.Length, pinned: true);
        file.CopyTo(File, 0);
    }

    /// <summary>The file extension: ".ogg", ".wav" or ".mp3".</summary>
    public string Suffix { get; }

    public byte[] File { get; }
}
