/*
 * Checks single downloads, download lists and whole updates against a local ContentServer. An
 * update reads an index file from the data folder, skips what is already there and downloads the
 * rest. Tests start a task through Finish or Run, step the loop until it has finished, and then
 * compare the task's counters, the files on disk and the requests that the server has seen.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using QVEngine;
using Xunit;
using Version = QVEngine.Version;

namespace Zorva.Tests;

public sealed class DownloadTests : IDisposable
{
    private static readonly byte[] s_new = Encoding.ASCII.GetBytes("abc");
    /// <summary>
    /// The hash of "abc" in upper case. The comparison is case-sensitive, so the same hash in lower
    /// case makes a download fail.
    /// </summary>
    private const string Md5 = "900150983CD24FB0D6963F7D28E17F72";

    private readonly FrameworkRun _run = new();

    private FileManager Files => _run.Engine.FileManager;

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Creates a file in the data folder, including its parent folders, and returns the full path.
    /// </summary>
    private string Write(string name, string text)
    {
        string path = $"{_run.DataFolder}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }

    [Theory]
    [InlineData("/a", Md5, false, true)]
    [InlineData("/a", "", false, true)]
    [InlineData("/a", "900150983cd24fb0d6963f7d28e17f72", false, false)]
    [InlineData("/a", "", true, false)]
    [InlineData("/missing", "", false, false)]
    public void Only_a_complete_and_correct_download_replaces_the_old_file(string path, string md5, bool breaksOff, bool succeeds)
    {
        using ContentServer server = new() { BreaksOff = breaksOff };
        server.Files["/a"] = s_new;
        // The second file has a similar name and must survive, for example when temporary files
        // are cleaned up.
        string target = Write("a.txt", "old"), neighbour = Write("a.txt.bak", "mine");

        HttpDownloadSingleTask download = _run.Finish<HttpDownloadSingleTask>(callback =>
            Files.DownloadSingleFile(server.Url + path, "a.txt", md5, 6, callback, null));

        Assert.Equal(succeeds, download.Success);
        Assert.Equal(succeeds ? "abc" : "old", File.ReadAllText(target));
        Assert.Equal(succeeds ? null : $"Failed UnKnown Download {target} at {server.Url}{path}", download.Error);
        // A failing download is tried three times in total before the error is reported.
        Assert.Equal(succeeds ? 1 : 3, server.Requests.Count);
        // The caller announced 6 bytes but 3 arrived, so the progress is 3 / 6. The announced size
        // is not used to reject the file.
        if (succeeds) Assert.Equal(0.5f, download.Process);
        // No temporary file may be left next to the target.
        if (succeeds) Assert.Equal([target, neighbour], Directory.GetFiles(_run.DataFolder).Order());
    }

    [Fact]
    public void Downloading_to_a_path_outside_the_data_folder_fails()
    {
        using ContentServer server = new();
        server.Files["/a"] = s_new;
        HttpDownloadSingleTask download = _run.Finish<HttpDownloadSingleTask>(callback =>
            Files.DownloadSingleFile(server.Url + "/a", "../a.txt", null, 0, callback, null));
        Assert.False(download.Success);
        Assert.NotNull(download.Error);
        // The path is rejected before a request is sent.
        Assert.Empty(server.Requests);
    }

    [Fact]
    public void A_failed_download_does_not_stop_the_other_downloads()
    {
        using ContentServer server = new();
        // Holding back the responses keeps requests open, so the test can count how many run at
        // once.
        server.Answers.Reset();
        HttpDownloadFilesTask list = new();
        for (int i = 0; i < 10; i++)
        {
            if (i != 2) server.Files["/" + i] = s_new;
            list.AddFileInfo($"{server.Url}/{i}", $"{_run.DataFolder}/{i}.txt", Md5, 3, null);
        }
        // An entry without a URL goes straight to the error list and is not part of the total of
        // 10.
        list.AddFileInfo("", "x", null, 3, null);
        float progress = 0;
        list.ProcessEvent += _ =>
        {
            // Progress must never go back, nor run ahead of the exact value.
            Assert.InRange(list.Process, progress, list.ProcessExact);
            progress = list.Process;
        };
        list.Run();
        // The responses are released only after four requests are open. The maximum checked below
        // shows that a fifth never joined them.
        _run.Loop.StepUntil(() => server.MaxConcurrentRequests == 4);
        server.Answers.Set();
        _run.Loop.StepUntil(() => list.Finished);

        Assert.False(list.Success);
        // Nine of ten files arrive with 3 bytes each, which makes 27.
        Assert.Equal((10, 9, 27), (list.TotalFileCount, list.ProcessFileCount, list.Processbytes));
        Assert.Equal(["Failed Download x at ", $"Failed Download {_run.DataFolder}/2.txt at {server.Url}/2"], list.ErrorList);
        Assert.Equal(4, server.MaxConcurrentRequests);
    }

    [Fact]
    public void An_update_downloads_only_missing_files()
    {
        using ContentServer server = new();
        server.Files["/ui/a.bundle"] = server.Files["/ui/plain"] = s_new;
        // The content doesn't match the hash in the index. The file is still kept, because an
        // update looks only at whether it exists.
        string kept = Write("b.bundle", "whatever it is");
        Write("new.bytes", $"ui/a.bundle\t\t{Md5}\t3\t\t\nui/plain\t\t{Md5}\t3\t\t\nb.bundle\t\t{Md5}\t3\t\t\n");
        int expected = 0;

        UpdateFilesTask update = _run.Finish<UpdateFilesTask>(callback =>
            Files.UpdateFilesFromFileIndices(server.Url, "new.bytes", callback, null, sender => expected = ((UpdateFilesTask)sender!).TotalFileCount));

        Assert.True(update.Success);
        Assert.Equal(2, expected);
        // Downloads run at the same time, so the requests are sorted before they are compared.
        Assert.Equal(["/ui/a.bundle", "/ui/plain"], server.Requests.Order());
        Assert.Equal("abc", File.ReadAllText(_run.DataFolder + "/ui/a.bundle"));
        Assert.Equal("whatever it is", File.ReadAllText(kept));
    }

    [Fact]
    public void An_update_downloads_only_the_required_version_of_a_file()
    {
        using ContentServer server = new();
        server.Files["/a.bundle"] = s_new;
        // An index after several patches. Its first entry is a list of built-in assets, not a file.
        Write("new.bytes", $"Resources\t\t\t0\tA.prefab;\t\na.bundle\t\tOLD\t9\t\t\t\t\t0.0.1\na.bundle\t\t{Md5}\t3\t\t\t\t\t0.0.2\na.bundle\t\tNEXT\t9\t\t\t\t\t0.0.3\n");
        // This selects the entry marked 0.0.2. The older and the newer entry for the same name
        // have other hashes and a size of 9, so the total size of 3 shows which one was used.
        _run.Engine.RequiredVersion = Version.FromString("0.0.2")!;
        UpdateFilesTask update = _run.Finish<UpdateFilesTask>(callback =>
            Files.UpdateFilesFromFileIndices(server.Url, "new.bytes", callback, null, null));

        Assert.True(update.Success);
        Assert.Equal(["/a.bundle"], server.Requests);
        Assert.Equal(3, update.TotalFileSize);
    }

    [Fact]
    public void An_update_does_not_download_files_to_a_path_outside_the_data_folder()
    {
        using ContentServer server = new();
        // The server offers both files, so a missing request proves that the client refused the
        // path.
        server.Files["/a.bundle"] = server.Files["/evil.bundle"] = s_new;
        Write("new.bytes", "../evil.bundle\t\t\t3\t\t\na.bundle\t\t\t3\t\t\n");
        UpdateFilesTask update = _run.Finish<UpdateFilesTask>(callback =>
            Files.UpdateFilesFromFileIndices(server.Url, "new.bytes", callback, null, null));

        Assert.False(update.Success);
        Assert.Contains("evil.bundle", Assert.Single(update.ErrorList));
        Assert.Equal(["/a.bundle"], server.Requests);
        // The refused file counts towards the total but not as processed.
        Assert.Equal((2, 1), (update.TotalFileCount, update.ProcessFileCount));
    }

    [Fact]
    public void An_update_can_be_cancelled_before_the_first_file_is_downloaded()
    {
        using ContentServer server = new();
        Write("new.bytes", "a.bundle\t\t\t3\t\t");
        List<string> events = [];
        UpdateFilesTask update = new(server.Url, _run.DataFolder, _run.DataFolder + "/new.bytes", null, null);
        // The task raises this event before it downloads, which is the last moment to cancel
        // without any request.
        update.ContinueEvent += _ => update.RequiredCancel();
        update.CancelEvent += _ => events.Add("canceled");
        update.FinishedEvent += _ => events.Add("finished");
        update.Run();
        _run.Loop.StepUntil(() => update.Finished);
        // A cancelled task ends with Finished set, but it doesn't raise the finished event.
        Assert.Equal(["canceled"], events);
        Assert.Empty(server.Requests);
    }

    [Theory]
    [InlineData("a/b.bundle", "H", "U/a/b.H.bundle", "L/a/b.H.bundle")]
    [InlineData("a/b.bundle", "", "U/a/b.bundle", "L/a/b..bundle")]
    public void Names_of_downloaded_files_can_contain_the_content_hash(string name, string hash, string url, string local)
    {
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        UpdateFilesTask update = new("U", "L", "", null, null);
        AssetFileInfo file = new(name) { ContentHash = hash };
        Assert.Equal((url, local), (update.BuildURL(file), update.BuildLocal(file)));
    }
}
