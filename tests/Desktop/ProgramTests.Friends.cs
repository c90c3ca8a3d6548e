using System.Diagnostics;
using System.Linq;
using System.Threading;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed partial class ProgramTests
{
    [Fact]
    public void Online_battles_stay_in_sync_even_over_bad_connections()
    {
        KcpPeer.SkipWithoutKcp();
        // Twenty times the normal speed.
        using RelayRun good = new("--rate 300"), bad = new("--rate 300");
        bad.Do("loss 5");
        bad.Do("delay 0 100");
        using ProgramCopy copy = new();
        using ProgramRun ann = Join(good, copy, "Ann", "tcp"), bob = Join(good, copy, "Bob", "tcp"), cid = Join(bad, copy, "Cid", "udp"), dan = Join(bad, copy, "Dan", "udp");
        Assert.Equal(Result(ann), Result(bob));
        Assert.Equal(Result(cid), Result(dan));
        foreach (RelayRun relay in new[] { good, bad }) Assert.Matches("^\\d+ frames compared, all hashes equal$", relay.Quit());
    }

    /// <summary>Finds results that differ between processes, such as the order of a hash table.</summary>
    [Fact]
    public void Battles_of_the_real_game_stay_in_sync()
    {
        int match;
        using (new GameRun(TestGame.Project)) match = GameMain.s_gameConfig.matchMetas.All()[0].id;
        using RelayRun relay = new($"--rate 300 --match {match}");
        using ProgramCopy copy = new(TestGame.Project + "/Assets");
        using ProgramRun ann = Join(relay, copy, "Ann"), bob = Join(relay, copy, "Bob");
        relay.Line("the battle starts");
        // The battle may take much longer.
        for (int second = 0; second < 5 && !ann.HasEnded; second++) Thread.Sleep(1000);
        Assert.Matches("^\\d+ frames compared, all hashes equal$", relay.Quit());
    }

    [Fact]
    public void A_player_who_minimises_the_game_while_waiting_for_others_still_joins_the_battle()
    {
        using RelayRun relay = new("--rate 1000");
        using ProgramCopy copy = new();
        using VirtualDisplay display = new();
        using ProgramRun ann = new(display.Start(copy.Program, $"--develop --as Ann --server {relay.Address} --join"));
        relay.Line("Ann joined");
        display.Minimise();
        using ProgramRun bob = Join(relay, copy, "Bob", "tcp");
        Result(bob);
        Assert.Matches("^\\d+ frames compared, all hashes equal$", relay.Quit());
    }

    /// <summary>Starts a game without a window, which joins the relay's battle and plays with random input.</summary>
    /// <param name="kind">"tcp" or "udp", or "" to let the game choose.</param>
    private static ProgramRun Join(RelayRun relay, ProgramCopy copy, string name, string kind = "")
    {
        var start = new ProcessStartInfo(copy.Program, $"--develop --headless --as {name} --server {relay.Address} --join {kind} --wander {(int)name[0]}")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment["XDG_DATA_HOME"] = copy.Folder;
        return new(Process.Start(start)!);
    }

    /// <summary>Waits until the battle has ended. Returns the last line that the game prints.</summary>
    private static string Result(ProgramRun game)
    {
        Assert.Equal(0, game.End());
        string line = game.Output.TrimEnd().Split('\n').Last();
        Assert.Matches("^frame \\d+, hash -?\\d+, winner ", line);
        return line;
    }
}
