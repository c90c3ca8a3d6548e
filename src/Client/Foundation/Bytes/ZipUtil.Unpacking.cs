using System;
using System.IO;
using System.IO.Compression;
using Zorva.Engine;

namespace Game;

public static partial class ZipUtil
{
    /// <summary>Returns the contents of the first file in an archive, or null if it can't be read.</summary>
    public static byte[]? UnzipSingleFile2Buffer(string? _filePathName, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        byte[]? data = null;
        bool result = !string.IsNullOrEmpty(_filePathName) && Try(nameof(UnzipSingleFile2Buffer), () =>
        {
            using ZipArchive reader = ZipFile.OpenRead(_filePathName);
            data = ReadFirstFile(reader, _password, _unzipCallback);
            return true;
        });
        _unzipCallback?.OnFinished(result);
        return data;
    }

    /// <summary>Extracts an archive into a folder. If that fails, the files extracted so far are kept.</summary>
    public static bool UnzipFile(string? _filePathName, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        bool result = !string.IsNullOrEmpty(_filePathName) && !string.IsNullOrEmpty(_outputPath)
            && Try(nameof(UnzipFile), () => Extract(File.OpenRead(_filePathName), _outputPath, _password, _unzipCallback));
        _unzipCallback?.OnFinished(result);
        return result;
    }

    /// <summary>Extracts an archive from a byte array. If that fails, the files extracted so far are kept.</summary>
    public static bool UnzipFile(byte[]? _fileBytes, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null) =>
        UnzipFile(_fileBytes == null ? null : new MemoryStream(_fileBytes), _outputPath, _password, _unzipCallback);

    /// <summary>Extracts an archive from a stream and closes the stream. If that fails, the files extracted so far are kept.</summary>
    public static bool UnzipFile(Stream? _inputStream, string? _outputPath, string? _password = null, UnzipCallback? _unzipCallback = null)
    {
        bool result = _inputStream != null && !string.IsNullOrEmpty(_outputPath) && Extract(_inputStream, _outputPath, _password, _unzipCallback);
        _unzipCallback?.OnFinished(result);
        return result;
    }

    private static byte[]? ReadFirstFile(ZipArchive reader, string? password, UnzipCallback? callback)
    {
        foreach (ZipArchiveEntry item in reader.Entries)
        {
            if (!IsWanted(item, callback, out Entry entry) || entry.IsFolder) continue;
            byte[] data = Read(item, password);
            callback?.OnPostUnzip(entry);
            return data;
        }
        return null;
    }

    private static bool Extract(Stream archive, string folder, string? password, UnzipCallback? callback)
    {
        using Stream input = archive;
        Directory.CreateDirectory(folder);
        using var reader = new ZipArchive(input, ZipArchiveMode.Read);
        foreach (ZipArchiveEntry item in reader.Entries)
        {
            if (IsWanted(item, callback, out Entry entry) && !Try(nameof(UnzipFile), () => ExtractEntry(item, entry, folder, password, callback))) return false;
        }
        return true;
    }

    private static bool ExtractEntry(ZipArchiveEntry item, Entry entry, string folder, string? password, UnzipCallback? callback)
    {
        string path = PathBelow(folder, entry.Name);
        if (entry.IsFolder)
        {
            Directory.CreateDirectory(path);
            return true;
        }
        using (FileStream output = File.Create(path))
        {
            if (string.IsNullOrEmpty(password)) item.CopyTo(output);
            else output.Write(Read(item, password));
        }
        callback?.OnPostUnzip(entry);
        return true;
    }

    private static bool IsWanted(ZipArchiveEntry item, UnzipCallback? callback, out Entry entry)
    {
        entry = new Entry(item.FullName, item.Length, item.LastWriteTime.LocalDateTime);
        return entry.Name != "" && (callback?.OnPreUnzip(entry) ?? true);
    }

    /// <summary>Returns the path to which an entry is extracted. Throws for names such as "../x", which lead out of the folder.</summary>
    private static string PathBelow(string folder, string name)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Combine(root, name.TrimStart('/')));
        if (!path.StartsWith(root, StringComparison.Ordinal)) throw new IOException($"The entry {name} leads outside {folder}.");
        return path;
    }

    private static byte[] Read(ZipArchiveEntry item, string? password)
    {
        byte[] data = item.ReadAll();
        return string.IsNullOrEmpty(password) ? data : ZipPassword.Open(data, password);
    }
}
