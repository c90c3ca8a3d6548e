using System;

namespace Zorva.Engine;

/// <summary>Something in a content file is wrong. The message begins with the file and the line.</summary>
public sealed class ContentException(string file, int line, string message)
    : Exception(line > 0 ? $"{file}:{line}: {message}" : $"{file}: {message}");
