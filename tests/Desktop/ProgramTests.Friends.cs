using System.Diagnostics;
using System.Linq;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

public sealed partial class ProgramTests
{
    [Fact]
    public async Task Online_battles_stay_in_sync_even_over_bad_connections()
    {
        KcpPeer.SkipWithoutKcp();
        // Ten times the normal speed.
        using RelayRun good = new("--rate 150"), bad = new("--rate 150");
        bad.Do("loss 5");
        bad.Do("delay 0 100");
        string[] results = await Task.WhenAll(Play(good, "Ann", "tcp"), Play(good, "Bob", "tcp"), Play(bad, "Ann", "udp"), Play(bad, "Bob", "udp"));
        Assert.Equal(results[0], results[1]);
        Assert.Equal(results[2], results[3]);
        Assert.All(results, result => Assert.Matches("^frame \\d{4}, hash -?\\d+, winner ", result));
        foreach (RelayRun relay in new[] { good, bad }) Assert.Matches("^\\d+ frames compared, all hashes equal$", relay.Quit());
    }

    [Fact]
    public async Task A_player_who_minimises_the_game_while_waiting_for_others_still_joins_the_battle()
    {
        using RelayRun relay = new("--rate 150");
        using VirtualDisplay display = new();
        using Process ann = display.Start(WindowTests.ProgramPath(), $"--develop --as Ann --server {relay.Address} --join");
        // The output isn't needed, but a full pipe would block the program.
        ann.BeginOutputReadLine();
        ann.BeginErrorReadLine();
        relay.Line("Ann joined");
        display.Minimise();
        Assert.Matches("^frame \\d{4}, hash ", await Play(relay, "Bob", "tcp"));
        ann.Kill();
        Assert.Matches("^\\d{2} frames compared, all hashes equal$", relay.Quit());
    }

    /// <summary>Runs a client until its battle ends, and returns the last line that it prints.</summary>
    private static async Task<string> Play(RelayRun relay, string name, string protocol)
    {
        using Process client = relay.Client(name, protocol, name[0]);
        Task<string> errors = client.StandardError.ReadToEndAsync();
        Task<string> output = client.StandardOutput.ReadToEndAsync();
        if (await Task.WhenAny(output, Task.Delay(Patience.Milliseconds)) != output) client.Kill();
        string printed = await errors + await output;
        return printed.TrimEnd().Split('\n').Last();
    }
}
