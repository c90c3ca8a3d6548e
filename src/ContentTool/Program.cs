using System;
using System.Diagnostics;
using System.IO;
using System.Text.RegularExpressions;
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
        return BakeMaps(project) && (arguments is ["maps"] || Pack(project)) ? 0 : 1;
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
            foreach (string mistake in e.Message.Split('\n')) Console.Error.WriteLine(AsCompilersSayIt(mistake));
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
