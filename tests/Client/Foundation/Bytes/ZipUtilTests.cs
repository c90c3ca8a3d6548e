/*
 * Exercises ZipUtil with real archives in a temporary folder that each test instance creates and
 * Dispose deletes. Archives come either from ZipUtil itself or from Archive, which uses the
 * platform's ZipArchive to make entry names that a normal compression would not produce. The
 * nested callback classes record what ZipUtil reports, so tests can compare return values with
 * callbacks.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class ZipUtilTests : IDisposable
{
    /// <summary>
    /// The takes flag is the answer to OnPreZip, which decides whether an entry goes into the
    /// archive. Entry names and the final result share one list, so a single comparison also checks
    /// their order.
    /// </summary>
    private sealed class Packed(bool takes = true) : ZipUtil.ZipCallback
    {
        public readonly List<string> Reports = [];
        public override bool OnPreZip(ZipUtil.Entry entry) => takes;
        public override void OnPostZip(ZipUtil.Entry entry) => Reports.Add(entry.Name);
        public override void OnFinished(bool _result) => Reports.Add(_result.ToString());
    }

    private sealed class Unpacked : ZipUtil.UnzipCallback
    {
        public readonly List<bool> Results = [];
        public override void OnFinished(bool _result) => Results.Add(_result);
    }

    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-zip-").FullName;

    private string At(string name) => Path.Combine(_folder, name);

    public void Dispose() => Directory.Delete(_folder, true);

    private byte[] Archive(params string[] names)
    {
        var bytes = new MemoryStream();
        // ZipArchive writes its directory of entries when it is disposed, so this block must end
        // before the bytes are taken. MemoryStream.ToArray still works after the stream has been
        // closed.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach (string name in names)
            {
                using Stream entry = zip.CreateEntry(name).Open();
                // A name that ends in a slash stands for a folder and gets no content.
                if (!name.EndsWith('/')) entry.Write("text"u8);
            }
        }
        return bytes.ToArray();
    }

    [Theory]
    [InlineData(null)]
    [InlineData("secret")]
    public void A_large_buffer_can_be_compressed_and_decompressed(string? password)
    {
        // Random bytes hardly compress, so the archive stays large too, and the fixed seed gives
        // the same data on each run.
        var replay = new byte[300_000];
        new Random(1).NextBytes(replay);
        var packed = new Packed();
        Assert.True(ZipUtil.ZipBuffer2File(replay, "dir/replay.txt", At("a.zip"), password, packed));
        // The folder part of "dir/replay.txt" is dropped and the reported entry name starts with a
        // slash.
        Assert.Equal(["/replay.txt", "True"], packed.Reports);
        Assert.Equal(replay, ZipUtil.UnzipSingleFile2Buffer(At("a.zip"), password));
        // A wrong password gives null instead of an exception or garbled bytes.
        if (password != null) Assert.Null(ZipUtil.UnzipSingleFile2Buffer(At("a.zip"), "guess"));
    }

    [Fact]
    public void A_folder_is_compressed_with_everything_in_it()
    {
        Directory.CreateDirectory(At("logs/old"));
        File.WriteAllText(At("logs/a.txt"), "a");
        File.WriteAllText(At("logs/old/b.txt"), "b");
        Assert.True(ZipUtil.ZipFiles([At("logs")], At("a.zip")));
        // Names start at the zipped folder itself, and a folder's entry comes before its contents,
        // so extraction can create the folder first.
        using (ZipArchive zip = ZipFile.OpenRead(At("a.zip")))
            Assert.Equal(["logs/", "logs/a.txt", "logs/old/", "logs/old/b.txt"], zip.Entries.Select(entry => entry.FullName));

        Assert.True(ZipUtil.UnzipFile(At("a.zip"), At("out")));
        Assert.Equal("b", File.ReadAllText(At("out/logs/old/b.txt")));
    }

    [Fact]
    public void A_failed_compression_is_reported_once()
    {
        var packed = new Packed();
        // A missing source and an empty target path fail in different places, yet both must return
        // false and report one False without an entry name.
        Assert.False(ZipUtil.ZipFiles([At("missing")], At("a.zip"), null, packed));
        Assert.False(ZipUtil.ZipBuffer2File([1], "a", "", null, packed));
        Assert.Equal(["False", "False"], packed.Reports);

        // Refusing an entry is not a failure: the call returns true and leaves a valid archive
        // with nothing in it.
        Assert.True(ZipUtil.ZipBuffer2File([1], "a", At("empty.zip"), null, new Packed(takes: false)));
        using ZipArchive empty = ZipFile.OpenRead(At("empty.zip"));
        Assert.Empty(empty.Entries);
    }

    /// <summary>
    /// A leading slash is dropped, so "/x.txt" lands inside the target folder. A path that climbs
    /// out, a null character or a file whose folder has no earlier entry makes the call fail;
    /// adding "a/" first lets "a/b.txt" work.
    /// </summary>
    [Theory]
    [InlineData(true, "/x.txt")]
    [InlineData(false, "../x.txt")]
    [InlineData(false, "a/b.txt")]
    [InlineData(false, "x\0.txt")]
    [InlineData(true, "a/", "a/b.txt")]
    public void Decompressing_an_archive_writes_only_to_its_target_folder(bool works, params string[] names)
    {
        var unpacked = new Unpacked();
        Assert.Equal(works, ZipUtil.UnzipFile(Archive(names), At("out"), null, unpacked));
        Assert.Equal([works], unpacked.Results);
        // This is where "../x.txt" would land, one level above the target folder.
        Assert.False(File.Exists(At("x.txt")));
        if (works) Assert.Equal("text", File.ReadAllText(At("out/" + names[^1].TrimStart('/'))));
    }

    [Fact]
    public void A_damaged_archive_never_returns_wrong_data()
    {
        byte[] text = Encoding.UTF8.GetBytes(string.Concat(Enumerable.Range(0, 60).Select(frame => $"[frame:{frame}]")));
        ZipUtil.ZipBuffer2File(text, "replay.txt", At("a.zip"));
        byte[] archive = File.ReadAllBytes(At("a.zip"));
        int lost = 0;
        for (int i = 0; i < archive.Length; i++)
        {
            // One bit is flipped per round, at a position that moves with the index, and the same
            // XOR after writing restores it. Each damaged copy therefore differs from the good
            // archive in a single bit.
            archive[i] ^= (byte)(1 << (i % 8));
            File.WriteAllBytes(At("b.zip"), archive);
            archive[i] ^= (byte)(1 << (i % 8));
            byte[]? read = ZipUtil.UnzipSingleFile2Buffer(At("b.zip"));
            if (read == null) lost++;
            else Assert.Equal(text, read);
        }
        // A flip in a field that the reader does not need may still yield the right text, so not
        // every round has to end in null, but at least 100 must.
        Assert.InRange(lost, 100, archive.Length);
    }

    [Fact]
    public void Folders_are_skipped_when_the_first_file_of_an_archive_is_read()
    {
        File.WriteAllBytes(At("a.zip"), Archive("a/", "a/b.txt"));
        Assert.Equal("text"u8.ToArray(), ZipUtil.UnzipSingleFile2Buffer(At("a.zip")));

        var unpacked = new Unpacked();
        File.WriteAllBytes(At("a.zip"), Archive("a/"));
        Assert.Null(ZipUtil.UnzipSingleFile2Buffer(At("a.zip"), null, unpacked));
        File.WriteAllText(At("a.zip"), "no archive");
        Assert.Null(ZipUtil.UnzipSingleFile2Buffer(At("a.zip"), null, unpacked));
        // Null alone does not tell the two cases apart: an archive with just a folder finishes
        // with true, an unreadable file with false.
        Assert.Equal([true, false], unpacked.Results);
    }
}
