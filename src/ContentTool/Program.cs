using System;
using System.Collections.Generic;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Makes what players' clients load of the sources under Assets. With "maps" it bakes the maps, as every build does before.
/// With "check" it only looks through the sources, for a develop run reads them itself. Ends with 1 when one is wrong.
/// </summary>
internal static partial class Program
{
    private static int Main(string[] arguments)
    {
        string project = Path.GetDirectoryName(Folders.ApplicationData)!;
        EngineLog.Output = TextWriter.Null;
        HashSet<string> told = [];
        EngineLog.Written += (kind, text, _) =>
        {
            // A file with a mistake is tried again for each that refers to it, which isn't to blame.
            if (kind != LogKind.Plain && !text.EndsWith(Resources.Unreadable, StringComparison.Ordinal) && AsCompilersSayIt(text, kind) is var line && told.Add(line)) Console.Error.WriteLine($"{project}/{line}");
        };
        using Mutex turn = WaitForTurn(project);
        try
        {
            bool isRight = arguments is ["maps"] ? MapBuild.Run(project) : new ContentBuild(project, Folders.StreamingAssets).Run(packs: arguments is not ["check"]);
            return isRight ? 0 : 1;
        }
        catch (DllNotFoundException)
        {
            Console.Error.WriteLine("Zorva.ContentTool : error : LuaJIT is missing, which runs the scripts. ./play and ./test install it, and so does: apt-get install libluajit-5.1-2");
            return 1;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine("Zorva.ContentTool : error : " + e.Message);
            return 1;
        }
    }

    /// <summary>Two games that start at once, in whatever terminals, must not write the same files.</summary>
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
            // Whoever had it was killed, and it is ours.
        }
        return turn;
    }

    /// <summary>Builds show nothing else, and editors lead to the place.</summary>
    private static string AsCompilersSayIt(string text, LogKind kind)
    {
        string word = kind == LogKind.Warning ? "warning" : "error";
        // The name of an exception says nothing here.
        if (kind == LogKind.Exception) text = text[(text.IndexOf(": ", StringComparison.Ordinal) + 2)..];
        return EndOfPlace().Replace(text.Split('\n')[0], end => end.Groups[1].Success ? $"({end.Groups[1]}): {word} : " : $" : {word} : ", 1);
    }

    [GeneratedRegex(@":(?:(\d+):)? ")]
    private static partial Regex EndOfPlace();
}
