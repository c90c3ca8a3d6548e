/*
 * Searches the engine's project file as plain text, so even a commented-out project or package
 * reference fails the test.
 */
using System.IO;
using System.Runtime.CompilerServices;
using Xunit;

namespace Zorva.Tests;

public class RepositoryTests
{
    /// <summary>
    /// The compiler fills in this source file's path; cutting the file name, then "tests", leaves
    /// the repository folder.
    /// </summary>
    private static string Root([CallerFilePath] string here = "") => Path.GetDirectoryName(Path.GetDirectoryName(here))!;

    [Fact]
    public void The_engine_layer_depends_on_neither_the_game_nor_the_rendering_library()
    {
        string project = File.ReadAllText(Path.Combine(Root(), "src/Engine/Engine.csproj"));
        Assert.DoesNotContain("ProjectReference", project);
        Assert.DoesNotContain("PackageReference", project);
    }
}
