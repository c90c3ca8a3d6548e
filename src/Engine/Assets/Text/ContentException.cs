using System;

namespace Zorva.Engine;

/// <summary>An error in a content file. The message starts with the file and line.</summary>
public sealed class ContentException(string file, int line, string message)
    : Exception(line > 0 ? $"{file}:{line}: {message}" : $"{file}: {message}");
