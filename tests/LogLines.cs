using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Collects all log messages until this list is disposed.</summary>
internal sealed class LogLines : List<string>, IDisposable
{
    public LogLines() => EngineLog.Received += Take;

    public void Dispose() => EngineLog.Received -= Take;

    private void Take(string text, string trace, LogKind kind) => Add(text);
}
