using System.Collections.Generic;

namespace QVEngine;

/// <summary>Provides the contents of scripts and configuration tables by name.</summary>
public interface ITextFileCache
{
    /// <summary>The names of all available files.</summary>
    IEnumerable<string> Names { get; }

    byte[]? LoadFileDefault(string name);

    void Close();
}
