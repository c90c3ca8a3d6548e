using System;
using System.Diagnostics;
using System.IO;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Makes what players' clients load of the sources under Assets. Ends with 1 when a source is wrong.</summary>
internal static class Program
{
    private static int Main()
    {
        long start = Stopwatch.GetTimestamp();
        ContentBuild build = new(Path.GetDirectoryName(Folders.ApplicationData)!, Folders.StreamingAssets);
        if (!build.Run()) return 1;
        Console.WriteLine($"Content made in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s: {build.Written} of {build.Bundles} bundles were new.");
        return 0;
    }
}
