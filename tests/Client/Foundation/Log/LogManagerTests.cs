/*
 * Checks LogManager and the LogThreadWriter behind it, which takes lines from callers and writes
 * them to a stream on a thread of its own. Because of that thread, tests poll with a time limit
 * instead of expecting a line at once. They cover the normal path from Init to Close, a log file
 * that cannot be created and a stream that hangs.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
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

    /// <summary>Returns the lines of the log file without their timestamps.</summary>
    private List<string> Written()
    {
        // Sharing for reading and writing is needed because the log still has the file open while
        // a test polls it.
        using var reader = new StreamReader(new FileStream(LogFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        // The text after the last line break is dropped, as it is empty or a line still being
        // written. The sample date serves just for its length of 19 characters.
        return reader.ReadToEnd().Split('\n').SkipLast(1).Select(line => line["2024-05-01_09-30-00".Length..]).ToList();
    }

    private void WaitFor(string line) => Assert.True(SpinWait.SpinUntil(() => Written().Contains(line), 5000), line + " wasn't written");

    [Fact]
    public void Log_lines_from_several_threads_are_written_to_the_file_once_and_in_order()
    {
        _log.LogInfo("before", Tag, true);
        _log.Init(LogFile);
        Thread[] threads = [new(() => Burst("a")), new(() => Burst("b"))];
        foreach (Thread thread in threads) thread.Start();
        foreach (Thread thread in threads) thread.Join();
        _log.LogInfo("only shown", Tag, false);
        _log.LogWarning("odd", GameUtil.CHANNEL_NET, true);
        // Seeing this line before Close shows that the thread writes without being told to finish.
        WaitFor(":[W]:[net]:odd");
        _log.Close();
        _log.LogInfo("after", Tag, true);

        List<string> lines = Written();
        Assert.StartsWith(":[I]:[main]:/***", lines[0]);
        Assert.Contains("Zorva Log Start", lines[0]);
        Assert.Contains("Zorva Log End", lines[^1]);
        // The start line, 2 × 50 lines from the threads, the warning and the end line make 103.
        // The lines logged before Init, after Close or with false are not in the file.
        Assert.Equal(103, lines.Count);
        // Order is guaranteed within a thread, not between the two, so their lines are compared
        // separately.
        foreach (string name in new[] { "a", "b" })
            Assert.Equal(Enumerable.Range(0, 50).Select(i => $":[I]:[scene]{name}{i}"), lines.Where(line => line.StartsWith(":[I]:[scene]" + name)));

        void Burst(string name)
        {
            for (int i = 0; i < 50; i++) _log.LogInfo(name + i, Tag, true);
        }
    }

    [Fact]
    public void Log_lines_still_reach_the_console_if_the_log_file_cannot_be_created()
    {
        // A file that already exists makes Init fail, and its content must survive.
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
    public void A_log_writer_that_hangs_when_the_log_is_closed_is_abandoned()
    {
        using var console = new LogLines();
        var disk = new SlowDisk();
        var writer = new LogThreadWriter(disk);
        writer.Add("slow");
        writer.Add("late");
        // Waits until the thread is inside Write; otherwise ForceFinished might run before
        // anything hangs.
        Assert.True(SpinWait.SpinUntil(() => disk.IsAsked, 5000));
        writer.ForceFinished();
        Assert.Equal("LogThreadWriter.ForceFinished: Abort!", console[^1]);

        writer.Add("later");
        disk.Answers = true;
        // The abandoned thread closes the stream once its write returns. The write under way is
        // completed, but "late", still queued, and "later", added afterwards, are dropped.
        Assert.True(SpinWait.SpinUntil(() => !disk.CanWrite, 5000));
        Assert.Equal("slow\n", Encoding.UTF8.GetString(disk.ToArray()));
    }

    private sealed class SlowDisk : MemoryStream
    {
        /// <summary>
        /// Volatile because the test thread and the writer thread each set one flag and read the
        /// other.
        /// </summary>
        public volatile bool IsAsked, Answers;

        public override void Write(ReadOnlySpan<byte> buffer)
        {
            IsAsked = true;
            // The time limit keeps the thread from waiting forever if the test fails before it
            // sets Answers.
            SpinWait.SpinUntil(() => Answers, 5000);
            base.Write(buffer);
        }
    }
}
