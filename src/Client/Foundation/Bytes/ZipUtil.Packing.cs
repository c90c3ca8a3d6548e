using System;
using System.IO;
using System.IO.Compression;

namespace Game;

public static partial class ZipUtil
{
    /// <summary>Creates an archive with a single entry that contains the buffer.</summary>
    /// <param name="_filePathName">The entry's name. If it is a path, only its last part is used. The file doesn't have to exist.</param>
    public static bool ZipBuffer2File(byte[]? buffer, string? _filePathName, string? _outputPathName, string? _password = null, ZipCallback? _zipCallback = null)
    {
        bool result = false;
        if (buffer != null && _filePathName != null && !string.IsNullOrEmpty(_outputPathName))
        {
            using var writer = new ZipArchive(File.Create(_outputPathName), ZipArchiveMode.Create);
            result = new Packing(writer, _password, _zipCallback).AddBuffer(buffer, _filePathName);
        }
        _zipCallback?.OnFinished(result);
        return result;
    }

    /// <summary>
    /// Packs files and folders into an archive. If this fails, the archive gets no table of contents, so that the incomplete file isn't
    /// mistaken for a valid archive.
    /// </summary>
    public static bool ZipFiles(string[]? _fileOrDirectoryArray, string? _outputPathName, string? _password = null, ZipCallback? _zipCallback = null)
    {
        bool result = false;
        if (_fileOrDirectoryArray != null && !string.IsNullOrEmpty(_outputPathName))
        {
            using FileStream output = File.Create(_outputPathName);
            var writer = new ZipArchive(output, ZipArchiveMode.Create);
            var packing = new Packing(writer, _password, _zipCallback);
            result = Array.TrueForAll(_fileOrDirectoryArray, packing.AddPath);
            if (result) writer.Dispose();
        }
        _zipCallback?.OnFinished(result);
        return result;
    }

    /// <summary>Adds entries to an archive.</summary>
    private sealed class Packing(ZipArchive writer, string? password, ZipCallback? callback)
    {
        public bool AddBuffer(byte[] buffer, string path) => Try("zipBuffer", () => Add("/" + Path.GetFileName(path), buffer.Length, () => buffer));

        public bool AddPath(string path) => Directory.Exists(path) ? AddDirectory(new(path), "") : File.Exists(path) && AddFile(new(path), "");

        private bool AddFile(FileInfo file, string parent) =>
            Try("zipFile", () => Add($"{parent}/{file.Name}", file.Length, () => File.ReadAllBytes(file.FullName)));

        private bool AddDirectory(DirectoryInfo folder, string parent) => Try("zipDirectory", () =>
        {
            string name = parent == "" ? folder.Name : $"{parent}/{folder.Name}";
            var entry = new Entry(name + "/", 0, DateTime.Now);
            if (!(callback?.OnPreZip(entry) ?? true)) return true;

            writer.CreateEntry(entry.Name).LastWriteTime = entry.Time;
            // Files that can't be read are skipped, but a subfolder that can't be read makes the whole operation fail.
            foreach (FileInfo file in folder.GetFiles()) AddFile(file, name);
            if (!Array.TrueForAll(folder.GetDirectories(), child => AddDirectory(child, name))) return false;
            callback?.OnPostZip(entry);
            return true;
        });

        private bool Add(string name, long size, Func<byte[]> read)
        {
            var entry = new Entry(name, size, DateTime.Now);
            if (!(callback?.OnPreZip(entry) ?? true)) return true;

            byte[] data = read();
            if (!string.IsNullOrEmpty(password)) data = ZipPassword.Seal(data, password);
            ZipArchiveEntry item = writer.CreateEntry(entry.Name);
            item.LastWriteTime = entry.Time;
            using (Stream stream = item.Open()) stream.Write(data);
            callback?.OnPostZip(entry);
            return true;
        }
    }
}
