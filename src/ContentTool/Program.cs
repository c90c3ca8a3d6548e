using System;
using System.Diagnostics;
using System.IO;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Threading;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Bakes the maps, then makes what players' clients load of the sources under Assets. Builds stop after the maps: they
/// pass "maps". Ends with 1 when a source is wrong.
/// </summary>
internal static partial class Program
{
    private static int Main(string[] arguments)
    {
        string project = Path.GetDirectoryName(Folders.ApplicationData)!;
        using Mutex turn = WaitForTurn(project);
        try
        {
            return BakeMaps(project) && (arguments is ["maps"] || Pack(project)) ? 0 : 1;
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

    private static bool BakeMaps(string project)
    {
        try
        {
            MapBuild.Run(project);
            return true;
        }
        catch (Exception e) when (e is ContentException or InvalidDataException)
        {
            foreach (string mistake in e.Message.Split('\n')) Console.Error.WriteLine($"{project}/{AsCompilersSayIt(mistake)}");
            return false;
        }
    }

    private static bool Pack(string project)
    {
        long start = Stopwatch.GetTimestamp();
        ContentBuild build = new(project, Folders.StreamingAssets);
        if (!build.Run()) return false;
        Console.WriteLine($"Content made in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s: {build.Written} of {build.Bundles} bundles were new.");
        return true;
    }

    /// <summary>Builds show nothing else.</summary>
    private static string AsCompilersSayIt(string mistake) =>
        EndOfPlace().Replace(mistake, end => end.Groups[1].Success ? $"({end.Groups[1]}): error : " : " : error : ", 1);

    [GeneratedRegex(@":(?:(\d+):)? ")]
    private static partial Regex EndOfPlace();
}
