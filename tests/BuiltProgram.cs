using System.IO;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zorva.Tests;

/// <summary>Finds the programs that tests start.</summary>
internal static class BuiltProgram
{
    /// <summary>Returns the path of a program that was built together with the tests, and in the same configuration.</summary>
    /// <param name="project">Its folder in src, such as "Relay".</param>
    public static string Find(string project)
    {
        string configuration = typeof(BuiltProgram).Assembly.GetCustomAttribute<AssemblyConfigurationAttribute>()!.Configuration;
        return $"{Root()}/src/{project}/bin/{configuration}/net10.0/Zorva.{project}";
    }

    private static string Root([CallerFilePath] string here = "") => Path.GetDirectoryName(Path.GetDirectoryName(here))!;
}
