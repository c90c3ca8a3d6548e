/*
 * Gathers errors from the engine's log and posts them to a log service, and turns what can't be
 * sent in time into files for a later start. handleLogEntry passes log entries to addMsgLog, which
 * stores them in _errors; the routine in _sender regularly takes them all out, posts them, and
 * puts them back if the upload fails. Unhandled exceptions, and errors left when the program
 * quits, go through CrashNote instead. Init must run first: it fills the header values, subscribes
 * to the events, and starts both the periodic upload and the upload of crash files.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Collects errors and uploads them to the log service every 30 seconds. At start-up, also uploads the crash reports of earlier runs.
/// If no URL is configured for the service, nothing is uploaded.
/// </summary>
public sealed class ErrorCatcher : Behaviour
{
    /// <summary>
    /// In seconds; also the pause between two checks of whether the service can be reached.
    /// </summary>
    private const float WAIT_TIME = 30;
    /// <summary>
    /// Seconds after which an unfinished upload counts as failed.
    /// </summary>
    private const double TIME_OUT = 50;
    private const int MAX_ERROR_COUNT = 50;
    private const int KeptErrors = 25;

    private readonly object _lock = new();
    private readonly OrderedDictionary<string, string> _header = [];
    /// <summary>
    /// Maps the second in which an error arrived to its text, oldest first unless the clock is set
    /// back. Hold _lock for every access.
    /// </summary>
    private readonly OrderedDictionary<string, string> _errors = [];
    private Routine? _sender;

    /// <summary>The data of a single upload, and the callback for its result.</summary>
    public sealed class PostData(string url, byte[] data, Action<PostData, bool> callback)
    {
        public readonly string url = url;
        public readonly byte[] data = data;
        public readonly Action<PostData, bool> callback = callback;
        /// <summary>
        /// Stays empty for uploads of collected errors, which have no file to delete afterwards.
        /// </summary>
        public string crashFilePath = "";
    }

    /// <summary>Whether errors may be uploaded.</summary>
    public bool CanSendError { get; private set; } = true;

    private static bool IsServiceReachable => getURL().Length > 0 && Device.IsOnline;

    /// <summary>
    /// The folder passed to <see cref="Init"/>. Has no effect, as <see cref="CrashNote"/> determines the folder for crash reports.
    /// </summary>
    public string? crashFolder { get; private set; }

    /// <summary>
    /// Call this only once per object: the header keys are added with Add, which throws if a key is
    /// already present.
    /// </summary>
    public void Init(string crashFolder)
    {
        this.crashFolder = crashFolder;
        AppDomain.CurrentDomain.UnhandledException += unhandledException;
        _header.Add("bundle_name", GameConst.errorCatcher_BundleNameAndroid + (GameConst.s_versionIsRelease ? "" : "Test"));
        _header.Add("cpuabi", GameInfo.GetCpuType());
        _header.Add("lang", GameInfo.GetLanguageType());
        _header.Add("udid", GameInfo.GetUdid());
        _header.Add("uid", GameInfo.GetUid());
        _header.Add("version", GameInfo.GetVersionApp() ?? "");
        _header.Add("platform", GameInfo.GetChannelPlatform());
        EngineLog.Received += handleLogEntry;
        SetSendErrorStatus(true);
        Run(sendAndroidCrashReport());
    }

    /// <summary>
    /// Stops the running loop before starting another, so enabling twice doesn't leave two loops.
    /// Errors are still collected while sending is disabled, and go out once it is enabled again.
    /// </summary>
    public void SetSendErrorStatus(bool enable)
    {
        CanSendError = enable;
        disableErrorSend();
        if (enable) _sender = Run(SendPeriodically());
    }

    /// <summary>
    /// Ends only the periodic loop. CanSendError keeps its value, and an upload that has already
    /// begun runs in a routine of its own.
    /// </summary>
    public void disableErrorSend()
    {
        _sender?.Stop();
        _sender = null;
    }

    public void sendError()
    {
        if (CanSendError) sendErrorReport();
    }

    public bool hasMsgBody()
    {
        lock (_lock) return _errors.Count > 0;
    }

    public static string getURL() => GameInfo.GetErrorCatcher_Url();

    protected override void OnQuit()
    {
        disableErrorSend();
        // The program is exiting, so an upload wouldn't complete. Write the remaining errors to a file, which is uploaded after the next
        // start.
        if (CanSendError && getURL().Length > 0 && TakeErrors() is { Count: > 0 } left) CrashNote.Write(CrashNote.NewPath("LOG"), ReportOf(left));
        // Both events outlive this object, and would keep it in memory and go on calling it if the
        // handlers stayed subscribed.
        AppDomain.CurrentDomain.UnhandledException -= unhandledException;
        EngineLog.Received -= handleLogEntry;
    }

    /// <summary>
    /// For errors, the message is appended to the stack trace and the content is a fixed word; for
    /// exceptions, the message itself is the content. Other kinds of entries are ignored.
    /// </summary>
    internal void handleLogEntry(string logString, string stacktrace, LogKind type)
    {
        if (type == LogKind.Error) addMsgLog("DebugError", stacktrace + "\n" + logString, "ERROR");
        else if (type == LogKind.Exception) addMsgLog(logString, stacktrace, "FATAL");
    }

    // Called on the thread that threw the exception, right before the program ends. The report is uploaded the next time the program
    // starts.
    internal void unhandledException(object? sender, UnhandledExceptionEventArgs args)
    {
        CrashNote.Write(CrashNote.NewPath("CLIENT"), args.ExceptionObject.ToString()!);
    }

    private void addMsgLog(string content, string stack, string level)
    {
        string entry = $" [lua|{level}]:{{\"content\":\"{Escape(content)}\",\"stacktrace\":\"{Escape(stack)}\"}}";
        lock (_lock)
        {
            // Skip errors that are already waiting for the upload. The time in seconds is the key, so only the first error of each second
            // is kept. If too many errors are waiting, drop the oldest ones.
            if (_errors.ContainsValue(entry) || !_errors.TryAdd(TimeUtil.GetUniversalTimeStamp(), entry)) return;
            // Trimming starts with the 52nd entry and leaves the newest 25, so it happens once in
            // a while and not with each further error.
            if (_errors.Count <= MAX_ERROR_COUNT + 1) return;
            while (_errors.Count > KeptErrors) _errors.RemoveAt(0);
        }
    }

    /// <summary>
    /// Makes the text fit into a JSON string by escaping quotes, backslashes and control
    /// characters. A zero character is escaped too, so it can't be confused with the terminator
    /// that ReportOf puts after each entry.
    /// </summary>
    private static string Escape(string text) => JsonEncodedText.Encode(text, JavaScriptEncoder.UnsafeRelaxedJsonEscaping).Value;

    private IEnumerator<Wait?> SendPeriodically()
    {
        while (CanSendError)
        {
            sendError();
            yield return Wait.Seconds(WAIT_TIME);
        }
    }

    private void sendErrorReport()
    {
        // Check this before taking the errors out, so that they simply keep waiting while the
        // device is offline.
        if (!IsServiceReachable) return;
        List<KeyValuePair<string, string>> sent = TakeErrors();
        if (sent.Count == 0) return;
        string url = $"{getURL()}logservice.php?{getMsgHeader(TimeUtil.GetUniversalTimeStamp() + GameConst.errorCatcher_LogSuffixPath)}";
        Run(sendData(new(url, Encoding.UTF8.GetBytes(ReportOf(sent)), (_, delivered) =>
        {
            if (!delivered) KeepForNextReport(sent);
        })));
    }

    /// <summary>
    /// Copies and clears in one lock, so an error that arrives meanwhile is either in this batch or
    /// left for the next one, but never lost between the two steps.
    /// </summary>
    private List<KeyValuePair<string, string>> TakeErrors()
    {
        lock (_lock)
        {
            List<KeyValuePair<string, string>> errors = [.. _errors];
            _errors.Clear();
            return errors;
        }
    }

    /// <summary>
    /// Each error becomes its time, its entry and a zero character. The entry begins with a space,
    /// which separates it from the time.
    /// </summary>
    private static string ReportOf(List<KeyValuePair<string, string>> errors)
    {
        StringBuilder body = new();
        foreach ((string time, string entry) in errors) body.Append(time).Append(entry).Append('\0');
        return body.ToString();
    }

    private void KeepForNextReport(List<KeyValuePair<string, string>> entries)
    {
        lock (_lock)
        {
            // The upload has failed. Insert its errors at the front again, as they are older than the others.
            int next = 0;
            foreach ((string time, string entry) in entries)
            {
                // If a newer error already uses the same second, that one stays and the older one
                // is dropped. With 10 and 11 returned while 11 and 12 are waiting, the result is
                // 10, 11, 12. The position only advances on an insertion, which keeps the returned
                // errors in order.
                if (!_errors.ContainsKey(time)) _errors.Insert(next++, time, entry);
            }
        }
    }

    private string getMsgHeader(string fileName)
    {
        // Set anew for each URL, replacing the value stored by Init, so a user id that becomes
        // known later is used.
        _header["uid"] = GameConst.userId == "12345" ? "unknown" : GameConst.userId;
        _header["ip"] = Device.Address;
        StringBuilder query = new("file=" + Uri.EscapeDataString(fileName));
        foreach ((string key, string value) in _header) query.Append('&').Append(key).Append('=').Append(Uri.EscapeDataString(value));
        return query.ToString();
    }

    /// <summary>
    /// Checks once a second whether the request is done, then reports the result to the callback.
    /// Running out of time counts as a failure, just like an error of the request.
    /// </summary>
    private static IEnumerator<Wait?> sendData(PostData post)
    {
        using UrlRequest request = UrlRequest.Send("POST", post.url, post.data);
        double deadline = Time.SinceStart + TIME_OUT;
        while (!request.IsDone && Time.SinceStart < deadline) yield return Wait.Seconds(1);
        post.callback(post, request.IsDone && request.Error.Length == 0);
    }

    /// <summary>
    /// Waits until the service can be reached, then uploads the dumps and after them the other
    /// crash files. It doesn't depend on CanSendError.
    /// </summary>
    private IEnumerator<Wait?> sendAndroidCrashReport()
    {
        string folder = QvWarpper.QvCrashDirstr();
        if (folder.Length == 0)
        {
            EngineLog.Write(LogKind.Error, "ErrorCatcher.sendAndroidCrashReport: Crash dir is empty !");
            yield break;
        }
        while (!IsServiceReachable) yield return Wait.Seconds(WAIT_TIME);
        if (!Directory.Exists(folder))
        {
            EngineLog.Write(LogKind.Error, $"ErrorCatcher.sendAndroidCrashReport: Crash dir: {folder} is invalid !");
            yield break;
        }

        foreach (string dump in Directory.GetFiles(folder, "*.dmp"))
        {
            long created = new DateTimeOffset(File.GetCreationTimeUtc(dump)).ToUnixTimeSeconds();
            // This name is only sent to the service; the file on the device keeps its own. A dump
            // a.dmp created at 1700000000 is sent as the prefix followed by
            // _1700000000_a.dmp.crash.
            string name = $"{GameConst.errorCatcher_AndroidFix}_{created}_{Path.GetFileName(dump)}.crash";
            // Yielding the upload's routine sends the files one after another, so they aren't all
            // held in memory at once.
            if (PrepareCrashFile(dump, name, "") is { } post) yield return Run(sendData(post));
        }
        foreach (string note in Directory.GetFiles(folder, "*" + GameConst.errorCatcher_CrashSuffixPath))
        {
            if (PrepareCrashFile(note, Path.GetFileName(note), "upload Java and Lua Crash: ") is { } post) yield return Run(sendData(post));
        }
    }

    /// <summary>
    /// Returns null if the file can't be read, so that the caller skips it and goes on with the
    /// next one.
    /// </summary>
    private PostData? PrepareCrashFile(string path, string name, string action)
    {
        try
        {
            return new($"{getURL()}crashreport.php?{getMsgHeader(name)}", File.ReadAllBytes(path), sendAndroidCrashReportResult) { crashFilePath = path };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Error, $"ErrorCatcher.sendAndroidCrashReport: {action}{e.Message}");
            return null;
        }
    }

    /// <summary>
    /// The file is deleted only after a successful upload. Otherwise it stays in the folder, where
    /// the search after the next start finds it again.
    /// </summary>
    private static void sendAndroidCrashReportResult(PostData post, bool delivered)
    {
        if (!delivered)
        {
            EngineLog.Write(LogKind.Error, $"ErrorCatcher.sendAndroidCrashReportResult: Failed upload crash file: {post.crashFilePath}, Url: {post.url}");
            return;
        }
        File.Delete(post.crashFilePath);
        EngineLog.Write(LogKind.Plain, $"ErrorCatcher.sendAndroidCrashReportResult: Sucess upload crash file: {post.crashFilePath}, Url: {post.url}");
    }
}
