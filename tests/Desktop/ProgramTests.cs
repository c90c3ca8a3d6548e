using System.Diagnostics;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

public sealed partial class ProgramTests
{
    [Theory]
    [InlineData("--scene Nowhere", "", "There is no scene named \"Nowhere\"")]
    [InlineData("--picture /dev/null/picture.png --frames 1", "", "The picture can't be saved")]
    [InlineData("", "-extension GLX", "this display has no OpenGL 3.3")]
    public async Task What_it_cannot_do_it_tells_and_ends(string arguments, string display, string message)
    {
        using VirtualDisplay virtualDisplay = new(display);
        using Process game = virtualDisplay.Start(WindowTests.ProgramPath(), "--develop " + arguments);
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        Task<string> errors = game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        bool ended = game.WaitForExit(60_000);
        if (!ended) game.Kill();
        Assert.Contains(message, await output + await errors);
        Assert.True(ended, "The window stayed open.");
        Assert.InRange(game.ExitCode, 1, 2);
    }
}
