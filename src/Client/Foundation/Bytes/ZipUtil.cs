using System;
using System.IO;
using System.IO.Compression;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Whole files in and out of zip archives. What goes wrong with an entry is told on the console and makes the result
/// false or absent.
/// </summary>
public static class ZipUtil
{
    /// <summary>An entry about to be packed or unpacked, or just done.</summary>
    public readonly record struct Entry(string Name, long Size, DateTime Time)
    {
        public bool IsFolder => Name.EndsWith('/');
    }

    public class ZipCallback
    {
        /// <summary>False leaves the entry out, a folder with all that is in it.</summary>
        public virtual bool OnPreZip(Entry entry) => true;
        public virtual void OnPostZip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    public class UnzipCallback
    {
        /// <summary>False skips the entry.</summary>
        public virtual bool OnPreUnzip(Entry entry) => true;
        public virtual void OnPostUnzip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    /// <summary>Packs a buffer. The path only names its entry: nothing is read from it.</summary>
    public static bool ZipBuffer2File(byte[]? buffer, string? _filePathName, string? _outputPathName, string? _password = null, ZipCallback? _zipCallback = null)
    {
        bool result = false;
        if (buffer != null && _filePathName != null && !string.IsNullOrEmpty(_outputPathName))
        {
            using var writer = new ZipArchive(File.Create(_outputPathName), ZipArchiveMode.Create);
            result = new Packing(writer, _password, _zipCallback).AddBuffer(buffer, _filePathName, "");
        }
        _zipCallback?.OnFinished(result);
        return result;
    }

    /// <summary>Packs files and whole folders. After a failure the archive stays unfinished, so nobody takes it for a good one.</summary>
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

    /// <summary>The contents of the archive's first file.</summary>
    public static byte[]? UnzipSingleFile2Buffer(string? _filePathName, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        byte[]? data = null;
        bool result = false;
        if (!string.IsNullOrEmpty(_filePathName))
        {
            try
            {
                using ZipArchive reader = ZipFile.OpenRead(_filePathName);
                data = ReadFirstFile(reader, _password, _unzipCallback);
                result = true;
            }
            catch (Exception e)
            {
                Report("UnzipSingleFile2Buffer", e);
            }
        }
        _unzipCallback?.OnFinished(result);
        return data;
    }

    public static bool UnzipFile(string? _filePathName, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        if (!string.IsNullOrEmpty(_filePathName) && !string.IsNullOrEmpty(_outputPath))
        {
            try
            {
                return UnzipFile(File.OpenRead(_filePathName), _outputPath, _password, _unzipCallback);
            }
            catch (Exception e)
            {
                Report("UnzipFile", e);
            }
        }
        _unzipCallback?.OnFinished(false);
        return false;
    }

    public static bool UnzipFile(byte[]? _fileBytes, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null) =>
        UnzipFile(_fileBytes == null ? null : new MemoryStream(_fileBytes), _outputPath, _password, _unzipCallback);

    /// <summary>Extracts an archive into a folder and closes the stream. A damaged archive raises its error to the caller.</summary>
    public static bool UnzipFile(Stream? _inputStream, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        bool result = false;
        if (_inputStream != null && !string.IsNullOrEmpty(_outputPath))
        {
            using Stream input = _inputStream;
            Directory.CreateDirectory(_outputPath);
            using var reader = new ZipArchive(input, ZipArchiveMode.Read);
            result = Extract(reader, _outputPath, _password, _unzipCallback);
        }
        _unzipCallback?.OnFinished(result);
        return result;
    }

    private static byte[]? ReadFirstFile(ZipArchive reader, string? password, UnzipCallback? callback)
    {
        foreach (ZipArchiveEntry item in reader.Entries)
        {
            Entry entry = Describe(item);
            if (entry.Name == "" || !(callback?.OnPreUnzip(entry) ?? true) || entry.IsFolder) continue;
            byte[] data = Read(item, password);
            callback?.OnPostUnzip(entry);
            return data;
        }
        return null;
    }

    private static bool Extract(ZipArchive reader, string outputPath, string? password, UnzipCallback? callback)
    {
        foreach (ZipArchiveEntry item in reader.Entries)
        {
            Entry entry = Describe(item);
            if (entry.Name == "" || !(callback?.OnPreUnzip(entry) ?? true)) continue;
            try
            {
                string path = PathBelow(outputPath, entry.Name);
                if (entry.IsFolder)
                {
                    Directory.CreateDirectory(path);
                    continue;
                }
                using FileStream output = File.Create(path);
                using Stream data = string.IsNullOrEmpty(password) ? item.Open() : new MemoryStream(Read(item, password));
                data.CopyTo(output, 1024);
                callback?.OnPostUnzip(entry);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Report("UnzipFile", e);
                return false;
            }
        }
        return true;
    }

    /// <summary>Where an entry goes; an archive can't write outside the folder that it is extracted into.</summary>
    private static string PathBelow(string folder, string name)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Combine(root, name.TrimStart('/')));
        if (!path.StartsWith(root, StringComparison.Ordinal)) throw new IOException($"The entry {name} leads outside {folder}.");
        return path;
    }

    private static byte[] Read(ZipArchiveEntry item, string? password)
    {
        var data = new byte[checked((int)item.Length)];
        using Stream stream = item.Open();
        stream.ReadExactly(data);
        return string.IsNullOrEmpty(password) ? data : ZipPassword.Open(data, password);
    }

    private static Entry Describe(ZipArchiveEntry item) => new(item.FullName, item.Length, item.LastWriteTime.LocalDateTime);

    private static void Report(string operation, Exception e) => EngineLog.Write(LogKind.Error, "ZipUtil." + operation + ": " + e);

    /// <summary>One archive being written.</summary>
    private sealed class Packing(ZipArchive writer, string? password, ZipCallback? callback)
    {
        public bool AddBuffer(byte[] buffer, string path, string parent) => Add("zipBuffer", path, parent, () => buffer.Length, () => buffer);

        public bool AddPath(string path) => Directory.Exists(path) ? AddDirectory(path, "") : File.Exists(path) && AddFile(path, "");

        private bool AddFile(string path, string parent) => Add("zipFile", path, parent, () => new FileInfo(path).Length, () => File.ReadAllBytes(path));

        private bool AddDirectory(string path, string parent)
        {
            try
            {
                var folder = new DirectoryInfo(path);
                string name = parent == "" ? folder.Name : parent + "/" + folder.Name;
                var entry = new Entry(name + "/", 0, DateTime.Now);
                if (!(callback?.OnPreZip(entry) ?? true)) return true;

                writer.CreateEntry(entry.Name).LastWriteTime = entry.Time;
                // A file that can't be read is told and left out, a folder ends the walk.
                foreach (FileInfo file in folder.GetFiles()) AddFile(file.FullName, name);
                foreach (DirectoryInfo child in folder.GetDirectories())
                {
                    if (!AddDirectory(child.FullName, name)) return false;
                }
                callback?.OnPostZip(entry);
                return true;
            }
            catch (Exception e)
            {
                Report("zipDirectory", e);
                return false;
            }
        }

        private bool Add(string operation, string path, string parent, Func<long> size, Func<byte[]> read)
        {
            try
            {
                var entry = new Entry(parent + "/" + Path.GetFileName(path), size(), DateTime.Now);
                if (!(callback?.OnPreZip(entry) ?? true)) return true;

                byte[] data = read();
                if (!string.IsNullOrEmpty(password)) data = ZipPassword.Seal(data, password);
                ZipArchiveEntry item = writer.CreateEntry(entry.Name);
                item.LastWriteTime = entry.Time;
                using (Stream stream = item.Open()) stream.Write(data);
                callback?.OnPostZip(entry);
                return true;
            }
            catch (Exception e)
            {
                Report(operation, e);
                return false;
            }
        }
    }
}
