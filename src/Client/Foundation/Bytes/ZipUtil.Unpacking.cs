using System;
using System.IO;
using System.IO.Compression;
using Zorva.Engine;

namespace Game;

public static partial class ZipUtil
{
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

    /// <summary>Extracts an archive into a folder and closes the stream. What was extracted before a failure stays.</summary>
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
            if (!IsWanted(item, callback, out Entry entry) || entry.IsFolder) continue;
            byte[] data = Read(item, password);
            callback?.OnPostUnzip(entry);
            return data;
        }
        return null;
    }

    private static bool Extract(ZipArchive reader, string folder, string? password, UnzipCallback? callback)
    {
        foreach (ZipArchiveEntry item in reader.Entries)
        {
            if (!IsWanted(item, callback, out Entry entry)) continue;
            try
            {
                string path = PathBelow(folder, entry.Name);
                if (entry.IsFolder)
                {
                    Directory.CreateDirectory(path);
                    continue;
                }
                using (FileStream output = File.Create(path))
                {
                    if (string.IsNullOrEmpty(password)) item.CopyTo(output);
                    else output.Write(Read(item, password));
                }
                callback?.OnPostUnzip(entry);
            }
            catch (Exception e)
            {
                Report("UnzipFile", e);
                return false;
            }
        }
        return true;
    }

    private static bool IsWanted(ZipArchiveEntry item, UnzipCallback? callback, out Entry entry)
    {
        entry = new Entry(item.FullName, item.Length, item.LastWriteTime.LocalDateTime);
        return entry.Name != "" && (callback?.OnPreUnzip(entry) ?? true);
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
        byte[] data = item.ReadAll();
        return string.IsNullOrEmpty(password) ? data : ZipPassword.Open(data, password);
    }
}
