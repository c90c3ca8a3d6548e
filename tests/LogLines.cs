using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using Xunit;
using Xunit.Sdk;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Collects all log messages of the current test until this list is disposed.</summary>
internal sealed class LogLines : List<string>, IDisposable
{
    private readonly ITest? _test = TestContext.Current.Test;

    /// <summary>Messages of background threads that earlier tests have started.</summary>
    private readonly ConcurrentDictionary<string, bool> _others = [];

    public LogLines()
    {
        EngineLog.Written += Check;
        EngineLog.Received += Take;
    }

    public void Dispose()
    {
        EngineLog.Written -= Check;
        EngineLog.Received -= Take;
    }

    /// <summary>
    /// Called before <see cref="Take"/>, on the thread that logs the message. Threads inherit the context of the test that has started them.
    /// </summary>
    private void Check(LogKind kind, string text, object? context)
    {
        if (TestContext.Current.Test is { } test && test != _test) _others[text] = true;
    }

    private void Take(string text, string trace, LogKind kind)
    {
        if (!_others.Keys.Any(other => other.StartsWith(text, StringComparison.Ordinal))) Add(text);
    }
}
