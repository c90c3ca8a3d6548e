/*
 * Checks the reading and writing of index and version files, and the path and hash helpers they
 * need. Index entries are parsed from tab-separated lines and written back, so that a comparison
 * of the texts reveals lost or changed values. Tests that need files work in a temporary folder,
 * which is deleted after each test case.
 */
using System;
using System.IO;
using System.Linq;
using System.Threading;
using QVEngine;
using Xunit;
using Version = QVEngine.Version;

namespace Zorva.Tests;

public sealed class FileIndexTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-index-").FullName;

    /// <summary>
    /// This hides System.IO.Path inside the class. The Version folder doesn't exist until a test or
    /// the tested code creates it.
    /// </summary>
    private string Path => _folder + "/Version/File.bytes";

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Trailing columns for language, resolution and version are written only if one of them is
    /// set: the first line keeps six columns, the last one keeps nine.
    /// </summary>
    [Theory]
    [InlineData("a.bundle\t\t\t0\t\t")]
    [InlineData("a.bundle\tHASH\tMD5\t12\tx.png;y.mat;\tb.bundle;")]
    [InlineData("a.bundle\t\t\t-5\t\t\t\t\t1.2.3")]
    [InlineData("a.bundle\t\t\t0\t\t\tzh_CN\t1280.720\t")]
    public void An_index_entry_is_saved_exactly_as_it_was_loaded(string line) => Assert.Equal(line, AssetFileInfo.FromCsv(line)!.ToCsv());

    /// <summary>
    /// In the first line "abc" becomes 0, the empty asset name disappears, and the invalid
    /// language, resolution and version fall back to defaults, so their columns are left out. In
    /// the second line the spaces around 12 are trimmed.
    /// </summary>
    [Theory]
    [InlineData("a\t\t\tabc\tx;;y;\t\txx_XX\t1280x720\t1.0\tmore", "a\t\t\t0\tx;y;\t")]
    [InlineData("a\t\t\t 12 \tx;y\t", "a\t\t\t12\tx;y;\t")]
    public void Badly_formatted_values_of_an_index_entry_are_corrected_or_replaced_by_defaults(string line, string corrected) =>
        Assert.Equal(corrected, AssetFileInfo.FromCsv(line)!.ToCsv());

    [Fact]
    public void Broken_lines_of_an_index_are_reported_and_the_others_are_loaded()
    {
        using LogLines log = new();
        AssetFileIndices indices = new();
        Directory.CreateDirectory(_folder + "/Version");
        // The blank line is skipped silently, whereas the short line and the one without a name
        // are logged. The "\r" after the first entry must not end up in its values.
        File.WriteAllText(Path, "a\t\t\t0\t\t\r\n\ntoo\tshort\n\t\t\t0\t\t\nb\t\t\t0\t\t");
        indices.Load(Path);
        Assert.Equal(["a", "b"], indices.AssetList.Select(entry => entry.FileName));
        Assert.Collection(log,
            line => Assert.EndsWith("Error AssetFileInfo Small than Min_Property: too\tshort", line),
            line => Assert.EndsWith("Error AssetFileInfo Empty or Null Name: \t\t\t0\t\t", line));
    }

    [Theory]
    [InlineData("x/y/z.txt", "x/y")]
    [InlineData("x/y/z", "x/y/z")]
    [InlineData("Version/FileIndex.bytes.tmp", "Version")]
    public void The_last_part_of_a_path_counts_as_a_file_if_it_contains_a_dot(string path, string folder)
    {
        Assert.True(FileUtil.CreateDirectory($"{_folder}/{path}"));
        Assert.True(Directory.Exists($"{_folder}/{folder}"));
        // An empty folder proves that the file name itself wasn't created as a folder.
        Assert.Empty(Directory.GetFileSystemEntries($"{_folder}/{folder}"));
    }

    [Fact]
    public void No_folder_is_created_for_a_file_name_without_a_path() => Assert.False(FileUtil.CreateDirectory("z.txt"));

    /// <summary>
    /// "../data2/b.bundle" resolves to "/files/data2/b.bundle", which a simple comparison with the
    /// prefix "/files/data" would accept. "/etc/passwd" is appended to the folder here and
    /// therefore stays below it.
    /// </summary>
    [Theory]
    [InlineData("a/b.bundle", true)]
    [InlineData("a/../b.bundle", true)]
    [InlineData("/etc/passwd", true)]
    [InlineData("../data2/b.bundle", false)]
    [InlineData("a/../../b.bundle", false)]
    [InlineData("..", false)]
    [InlineData("a\0b", false)]
    public void File_names_that_lead_out_of_their_folder_are_detected(string name, bool isBelow) =>
        Assert.Equal(isBelow, FileUtil.IsBelow("/files/data", "/files/data/" + name));

    [Fact]
    public void MD5_hashes_are_written_in_uppercase()
    {
        File.WriteAllText(_folder + "/a", "abc");
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", FileUtil.GetMD5(_folder + "/a"));
        Assert.Equal("", FileUtil.GetMD5(_folder + "/b"));
    }

    [Fact]
    public void The_version_file_exists_at_all_times_while_it_is_being_replaced()
    {
        Version version = Version.FromString("1.2.3")!;
        // The first write happens before the reader starts, so a missing file can't be blamed on
        // the initial state.
        Assert.True(LoadVersionTask.WriteDynamicVersionFile(version, Path));
        bool writes = true;
        int missing = 0;
        Thread reader = new(() =>
        {
            while (Volatile.Read(ref writes)) missing += File.Exists(Path) ? 0 : 1;
        })
        { IsBackground = true };
        reader.Start();
        for (int i = 0; i < 100; i++) LoadVersionTask.WriteDynamicVersionFile(version, Path);
        Volatile.Write(ref writes, false);
        reader.Join();

        Assert.Equal(0, missing);
        Assert.Same(version, LoadVersionTask.ReadDynamicVersionFile(Path));
        // No temporary or backup file may remain after the last replacement.
        Assert.Equal([Path], Directory.GetFiles(_folder + "/Version"));
    }

    /// <summary>
    /// A byte order mark and further lines are ignored, and incomplete text gives 0.0.0. A ".tmp"
    /// file is not read, even if nothing else exists.
    /// </summary>
    [Theory]
    [InlineData(".bak", "1.2.3\n", "1.2.3")]
    [InlineData("", "\uFEFF1.2.3\r\nmore", "1.2.3")]
    [InlineData("", "1.2", "0.0.0")]
    [InlineData("", "", "0.0.0")]
    [InlineData(".tmp", "1.2.3\n", "0.0.0")]
    public void The_version_is_read_from_the_first_line_of_the_version_file_or_its_backup(string suffix, string text, string version)
    {
        Directory.CreateDirectory(_folder + "/Version");
        File.WriteAllText(Path + suffix, text);
        Assert.Same(Version.FromString(version), LoadVersionTask.ReadDynamicVersionFile(Path));
    }
}
