using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO;

namespace Zorva.Engine;

public enum LogKind { Error, Assertion, Warning, Plain, Exception }

/// <summary>The console of the program. Lines may come from any thread.</summary>
public static class EngineLog
{
    private readonly record struct Line(string Text, string Trace, LogKind Kind);

    private static readonly ConcurrentQueue<Line> s_fromOtherThreads = new();

    [ThreadStatic]
    private static bool s_delivering;

    /// <summary>Where the lines go.</summary>
    public static TextWriter Output { get; set; } = Console.Out;

    /// <summary>Whether plain lines are kept from there: who plays or writes scripts needs the others.</summary>
    public static bool IsQuiet { get; set; }

    /// <summary>Raised for each line at once, on the thread that writes it, with its kind, all its text, and its context.</summary>
    public static event Action<LogKind, string, object?>? Written;

    /// <summary>Raised on the main thread with the text, the stack trace of an error, and the kind.</summary>
    public static event Action<string, string, LogKind>? Received;

    // Only listeners see the trace, and it is dear.
    public static void Write(LogKind kind, string text, object? context = null) =>
        Take(new(text, Received != null && kind is LogKind.Error or LogKind.Assertion ? new StackTrace(1, true).ToString() : "", kind), context);

    public static void Error(Exception e, object? context = null) =>
        Take(new($"{e.GetType().Name}: {e.Message}", TraceOf(e), LogKind.Exception), context);

    /// <summary>Delivers the lines that other threads wrote.</summary>
    internal static void Deliver()
    {
        while (s_fromOtherThreads.TryDequeue(out Line line)) Deliver(line);
    }

    internal static void Reset()
    {
        Received = null;
        Written = null;
        s_fromOtherThreads.Clear();
    }

    // An error that only wraps another says little: what caused it comes first.
    private static string TraceOf(Exception e) => e.InnerException is { } cause ? $"{cause}\n   --- led to\n{e.StackTrace}" : e.StackTrace ?? "";

    private static void Take(in Line line, object? context)
    {
        string where = context is EngineObject o ? $" ({o.Name})" : "";
        string text = $"{line.Text}{where}{(line.Kind == LogKind.Exception ? "\n" + line.Trace : "")}";
        if (!IsQuiet || line.Kind != LogKind.Plain) Output.WriteLine($"[{line.Kind}] {text}");
        Written?.Invoke(line.Kind, text, context);
        if (EngineLoop.IsMainThread) Deliver(line);
        else s_fromOtherThreads.Enqueue(line);
    }

    private static void Deliver(in Line line)
    {
        // What a listener writes goes to the console only, or it would call itself for ever.
        if (s_delivering) return;
        s_delivering = true;
        try
        {
            Received?.Invoke(line.Text, line.Trace, line.Kind);
        }
        catch (Exception e)
        {
            Output.WriteLine($"[Exception] A listener of the log failed: {e}");
        }
        finally
        {
            s_delivering = false;
        }
    }
}
