using System.Collections.Generic;

namespace QVEngine;

/// <summary>Hands out the bytes of small text files by name: scripts and configuration tables.</summary>
public interface ITextFileCache
{
    /// <summary>Of all files that it can read.</summary>
    IEnumerable<string> Names { get; }

    byte[]? LoadFileDefault(string name);

    void Close();
}
