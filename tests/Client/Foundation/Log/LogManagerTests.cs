using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class LogManagerTests : IDisposable
{
    private const string Tag = GameUtil.CHANNEL_SCENE;

    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-log-").FullName;
    private readonly LogManager _log = new();

    private string LogFile => Path.Combine(_folder, "Log.txt");

    public void Dispose() => Directory.Delete(_folder, true);

    /// <summary>The messages in the file, without the time in front.</summary>
    private List<string> Written()
    {
        using var reader = new StreamReader(new FileStream(LogFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split('\n').SkipLast(1).Select(line => line["2024-05-01_09-30-00".Length..]).ToList();
    }

    private void WaitFor(string line) => Assert.True(SpinWait.SpinUntil(() => Written().Contains(line), 5000), line + " wasn't written");

    [Fact]
    public void Each_line_is_written_once_and_in_order_between_the_banners()
    {
        _log.LogInfo("before", Tag, true);
        _log.Init(LogFile);
        Thread[] threads = [new(() => Burst("a")), new(() => Burst("b"))];
        foreach (Thread thread in threads) thread.Start();
        foreach (Thread thread in threads) thread.Join();
        _log.LogWarning("odd", GameUtil.CHANNEL_NET, true);
        WaitFor(":[W]:[net]:odd");
        _log.Close();
        _log.LogInfo("after", Tag, true);

        List<string> lines = Written();
        Assert.StartsWith(":[I]:[main]:/***", lines[0]);
        Assert.Contains("Zorva Log Start", lines[0]);
        Assert.Contains("Zorva Log End", lines[^1]);
        Assert.Equal(103, lines.Count);
        foreach (string name in new[] { "a", "b" })
            Assert.Equal(Enumerable.Range(0, 50).Select(i => $":[I]:[scene]{name}{i}"), lines.Where(line => line.StartsWith(":[I]:[scene]" + name)));

        void Burst(string name)
        {
            for (int i = 0; i < 50; i++) _log.LogInfo(name + i, Tag, true);
        }
    }

    [Fact]
    public void A_line_for_the_console_only_doesnt_hold_up_the_lines_behind_it()
    {
        _log.Init(LogFile);
        SpinWait.SpinUntil(() => Written().Count == 1, 5000);
        Thread.Sleep(20);
        lock (_log.queue)
        {
            _log.LogInfo("shown", Tag, false);
            _log.LogInfo("written", Tag, true);
        }
        WaitFor(":[I]:[scene]written");
        Assert.DoesNotContain(":[I]:[scene]shown", Written());
        _log.Close();
    }

    [Fact]
    public void A_file_that_cant_be_made_leaves_the_console()
    {
        File.WriteAllText(LogFile, "of another start");
        using var console = new LogLines();
        _log.Init(LogFile);
        _log.LogError("seen", Tag, true);
        _log.Close();
        Assert.Equal("LogThreadWriter.ForceFinished: Create log file: " + LogFile + " failed !", console[0]);
        Assert.Contains("seen", console);
        Assert.Equal("of another start", File.ReadAllText(LogFile));
    }

    [Fact]
    public void A_writer_that_is_stuck_at_the_end_is_left_alone_and_writes_nothing_more()
    {
        using var console = new LogLines();
        _log.Init(LogFile);
        SpinWait.SpinUntil(() => Written().Count == 1, 5000);
        lock (_log.queue)
        {
            _log.Close();
            _log.queue.InsertBack(LogManager.LogType.Info, "late", Tag, true);
        }
        Assert.Equal("LogThreadWriter.ForceFinished: Abort!", console[^1]);
        Thread.Sleep(50);
        Assert.Single(Written());
        Assert.Equal(1, _log.queue.GetCount());
    }
}
