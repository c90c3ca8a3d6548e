using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO;

namespace Zorva.Engine;

public enum LogKind { Error, Assertion, Warning, Plain, Exception }

/// <summary>Prints log messages to the console and passes them to event handlers. Can be used from any thread.</summary>
public static class EngineLog
{
    private readonly record struct Line(string Text, string Trace, LogKind Kind);

    private static readonly ConcurrentQueue<Line> s_fromOtherThreads = new();

    [ThreadStatic]
    private static bool s_delivering;

    /// <summary>The output, by default the console.</summary>
    public static TextWriter Output { get; set; } = Console.Out;

    /// <summary>Whether to print only warnings and errors, which is what players and modders need.</summary>
    public static bool IsQuiet { get; set; }

    /// <summary>Raised immediately for each message, on the thread that logs it.</summary>
    public static event Action<LogKind, string, object?>? Written;

    /// <summary>
    /// Raised on the main thread for each message. The arguments are the text, the stack trace (only for errors) and the kind.
    /// </summary>
    public static event Action<string, string, LogKind>? Received;

    // Stack traces are expensive, so they are only created for errors, and only if there are listeners.
    public static void Write(LogKind kind, string text, object? context = null) =>
        Take(new(text, Received != null && kind is LogKind.Error or LogKind.Assertion ? new StackTrace(1, true).ToString() : "", kind), context);

    public static void Error(Exception e, object? context = null) =>
        Take(new($"{e.GetType().Name}: {e.Message}", TraceOf(e), LogKind.Exception), context);

    /// <summary>Raises <see cref="Received"/> for the messages that other threads have logged.</summary>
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

    // Print the inner exception first, as it is the actual cause.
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
        // Messages from the event's own listeners are only printed. Raising the event again would cause an endless recursion.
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
