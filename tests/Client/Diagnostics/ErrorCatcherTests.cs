/*
 * Tests how errors are collected, reported to a server and saved to files. Most tests set the
 * static server URL, start an ErrorCatcher, feed it errors and call sendError, then step the loop
 * until the local content server has the post or the failed report is back. The last two use the
 * crash folder: unsent errors are written there, and files found there are uploaded. The order of
 * setting the URL, starting and sending matters, because it decides where a report goes.
 */
using System;
using System.IO;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ErrorCatcherTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly ContentServer _service = new();
    private readonly string _folder = Directory.CreateDirectory(QvWarpper.QvCrashDirstr()).FullName;

    /// <summary>
    /// The URL is static, so it is reset to keep later tests from sending reports to a server that
    /// is gone.
    /// </summary>
    public void Dispose()
    {
        GameConst.errorCatcher_Url = "";
        _service.Dispose();
        _run.Dispose();
    }

    private static ErrorCatcher Start()
    {
        ErrorCatcher catcher = new SceneObject("errors").Add<ErrorCatcher>();
        catcher.Init("");
        return catcher;
    }

    [Fact]
    public void Errors_are_kept_and_not_sent_if_no_report_server_is_configured()
    {
        ErrorCatcher catcher = Start();
        // A warning doesn't count as an error, so the catcher must still be empty.
        EngineLog.Write(LogKind.Warning, "no error");
        Assert.False(catcher.hasMsgBody());
        EngineLog.Write(LogKind.Error, "broken");
        // Without a URL, sendError must leave the collected errors in place.
        catcher.sendError();
        Assert.True(catcher.hasMsgBody());
    }

    [Fact]
    public void An_error_report_contains_the_error_as_valid_JSON()
    {
        GameConst.errorCatcher_Url = _service.Url + "/";
        ErrorCatcher catcher = Start();
        EngineLog.Error(new InvalidOperationException("a \"quoted\"\nline"));
        catcher.sendError();
        // The body is empty as soon as sendError returns, before the post arrives. The loop has to
        // step for that.
        Assert.False(catcher.hasMsgBody());
        _run.Loop.StepUntil(() => _service.Posts.Count > 0);

        (string url, string text) = _service.Posts[0];
        Assert.StartsWith("/logservice.php?file=", url);
        Assert.Contains("&uid=unknown&", url);
        // The quotes and the line break of the message must be escaped, or the JSON would be
        // invalid.
        Assert.Contains("""[lua|FATAL]:{"content":"InvalidOperationException: a \"quoted\"\nline","stacktrace":""}""", text);
    }

    [Fact]
    public void An_error_report_that_did_not_arrive_is_sent_again()
    {
        using ContentServer broken = new() { BreaksOff = true, Files = { ["/logservice.php"] = [1, 2] } };
        // Holds back the answer, so the test can see the body empty while the report is under way.
        // Once the answer is released and breaks off, the error must return to the body.
        broken.Answers.Reset();
        GameConst.errorCatcher_Url = broken.Url + "/";
        ErrorCatcher catcher = Start();
        catcher.handleLogEntry("broken", "", LogKind.Exception);
        catcher.sendError();
        Assert.False(catcher.hasMsgBody());
        broken.Answers.Set();
        _run.Loop.StepUntil(catcher.hasMsgBody, delta: 1);
    }

    [Fact]
    public void Only_the_errors_of_a_failed_report_are_sent_again()
    {
        ErrorCatcher catcher = Start();
        // Turn off the automatic uploads. Otherwise, the failed report could be sent again before the test checks it.
        catcher.disableErrorSend();
        using ContentServer broken = new() { BreaksOff = true, Files = { ["/logservice.php"] = [1, 2] } };
        // Keeps the first report pending until the second has been sent too, so the two overlap.
        broken.Answers.Reset();
        GameConst.errorCatcher_Url = broken.Url + "/";
        catcher.handleLogEntry("lost", "", LogKind.Exception);
        catcher.sendError();
        // The pending report keeps its old address: 'lost' goes to the broken server and 'arrived'
        // to the working one.
        GameConst.errorCatcher_Url = _service.Url + "/";
        catcher.handleLogEntry("arrived", "", LogKind.Exception);
        catcher.sendError();
        broken.Answers.Set();
        // Waits for both outcomes: 'arrived' was posted and 'lost' is back in the body. The next
        // report must then hold 'lost' alone.
        _run.Loop.StepUntil(() => _service.Posts.Count == 1 && catcher.hasMsgBody(), delta: 1);
        catcher.sendError();
        _run.Loop.StepUntil(() => _service.Posts.Count == 2);
        Assert.Contains("lost", _service.Posts[1].Text);
        Assert.DoesNotContain("arrived", _service.Posts[1].Text);
    }

    [Fact]
    public void Errors_that_were_not_sent_before_the_game_ends_are_written_to_the_crash_folder()
    {
        GameConst.errorCatcher_Url = "http://127.0.0.1:1/";
        ErrorCatcher catcher = Start();
        // An unhandled exception is written to a file at once, within this call.
        catcher.unhandledException(null, new UnhandledExceptionEventArgs(new InvalidOperationException("the end"), true));
        Assert.Contains("the end", File.ReadAllText(Assert.Single(Directory.GetFiles(_folder, "*_CLIENT_*.crash"))));

        catcher.handleLogEntry("in the last seconds", "", LogKind.Exception);
        // Ending the loop must save what is still unsent, this time to a file of the LOG kind.
        _run.Loop.Dispose();
        Assert.Contains("in the last seconds", File.ReadAllText(Assert.Single(Directory.GetFiles(_folder, "*_LOG_*.crash"))));
    }

    [Fact]
    public void Crash_files_from_earlier_sessions_are_sent_once_and_then_deleted()
    {
        File.WriteAllText(_folder + "/a.dmp", "dump");
        File.WriteAllText(_folder + "/ANDROID_LUA_1.crash", "note");
        GameConst.errorCatcher_Url = _service.Url + "/";
        // The files must exist before this call, as they stand for what an earlier session left.
        Start();
        _run.Loop.StepUntil(() => Directory.GetFiles(_folder).Length == 0, delta: 1);
        // Comparing the whole list also proves that neither file was sent twice.
        Assert.Equal(["dump", "note"], _service.Posts.ConvertAll(post => post.Text));
        Assert.Matches(@"^/crashreport\.php\?file=ANDROID_CC_\d+_a\.dmp\.crash&bundle_name=", _service.Posts[0].Url);
    }
}
