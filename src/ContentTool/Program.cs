using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Checks the content under Assets, and packs it into the files that players' clients load. Exits with code 1 if there are errors. There are
/// two optional arguments:
/// <list type="bullet">
/// <item>"maps" only bakes the maps. This must be done before the content is checked or packed.</item>
/// <item>"check" only checks the content. This is enough for the game with --develop, which loads the content files directly.</item>
/// </list>
/// </summary>
internal static partial class Program
{
    private static int Main(string[] arguments)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        string project = Path.GetDirectoryName(Folders.ApplicationData)!;
        EngineLog.Output = TextWriter.Null;
        HashSet<string> printed = [];
        EngineLog.Written += (kind, text, _) =>
        {
            // Skip errors that only say that a referenced file can't be read, because that file's own errors are reported, too.
            if (kind != LogKind.Plain && !text.EndsWith(Resources.Unreadable, StringComparison.Ordinal) && InCompilerFormat(text, kind) is var line && printed.Add(line)) Console.Error.WriteLine($"{project}/{line}");
        };
        using Mutex turn = WaitForTurn(project);
        try
        {
            bool isRight = arguments is ["maps"] ? MapBuild.Run(project) : new ContentBuild(project, Folders.StreamingAssets).Run(packs: arguments is not ["check"]);
            return isRight ? 0 : 1;
        }
        catch (DllNotFoundException)
        {
            Console.Error.WriteLine("Zorva.ContentTool : error : LuaJIT, which runs the scripts, isn't installed. ./play and ./test install it, or run: apt-get install libluajit-5.1-2");
            return 1;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine("Zorva.ContentTool : error : " + e.Message);
            return 1;
        }
    }

    /// <summary>
    /// Waits until no other process is building the content. The game builds it when it starts, so two games that are started at the same
    /// time could otherwise write the same files.
    /// </summary>
    private static Mutex WaitForTurn(string project)
    {
        string name = "Zorva.ContentTool." + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(project)));
        Mutex turn = new(false, name, new NamedWaitHandleOptions { CurrentSessionOnly = false });
        try
        {
            turn.WaitOne();
        }
        catch (AbandonedMutexException)
        {
            // Another process was killed while it held the mutex. This process holds it now.
        }
        return turn;
    }

    /// <summary>
    /// Formats a message as compilers do. "dotnet build" only shows messages in this format, and editors can then jump to the location.
    /// </summary>
    private static string InCompilerFormat(string text, LogKind kind)
    {
        string word = kind == LogKind.Warning ? "warning" : "error";
        // Remove the exception's class name.
        if (kind == LogKind.Exception) text = text[(text.IndexOf(": ", StringComparison.Ordinal) + 2)..];
        return EndOfLocation().Replace(text.Split('\n')[0], end => end.Groups[1].Success ? $"({end.Groups[1]}): {word} : " : $" : {word} : ", 1);
    }

    [GeneratedRegex(@":(?:(\d+):)? ")]
    private static partial Regex EndOfLocation();
}
