using System;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace QVEngine;

/// <summary>The entries of a file index, in their original order. Several entries can have the same file name.</summary>
public sealed class AssetFileIndices
{
    public List<AssetFileInfo> AssetList { get; set; } = [];

    /// <summary>Parses a line and adds its entry. Empty and malformed lines are ignored.</summary>
    public void Add(string? data)
    {
        if (AssetFileInfo.FromCsv(data) is { } entry) AssetList.Add(entry);
    }

    /// <summary>Reads entries from a stream and adds them. If reading fails, keeps the entries read so far.</summary>
    public void Load(Stream? stream, bool leaveOpen)
    {
        if (stream == null) return;
        try
        {
            using StreamReader reader = new(stream, Encoding.UTF8, leaveOpen: leaveOpen);
            while (reader.ReadLine() is { } line) Add(line);
        }
        catch (Exception e)
        {
            Log.LogException(e);
        }
    }

    /// <summary>
    /// Replaces all entries with those read from a file. Throws if the file can't be read. If the path is null or empty, only removes all
    /// entries.
    /// </summary>
    public void Load(string? path)
    {
        AssetList.Clear();
        if (string.IsNullOrEmpty(path)) return;
        foreach (string line in File.ReadLines(path)) Add(line);
    }

    /// <summary>Writes all entries to a stream. Returns false if that fails.</summary>
    public bool Save(Stream? stream, bool leaveOpen)
    {
        if (stream == null) return false;
        try
        {
            using StreamWriter writer = new(stream, Encoding.UTF8, leaveOpen: leaveOpen);
            Write(writer);
            return true;
        }
        catch (Exception e)
        {
            Log.LogException(e);
            return false;
        }
    }

    /// <summary>
    /// Writes all entries to a file, replacing its contents. Returns false if the path is empty or its folder can't be created, and throws
    /// if writing fails.
    /// </summary>
    public bool Save(string? path)
    {
        if (string.IsNullOrEmpty(path) || !FileUtil.CreateDirectory(path)) return false;
        using StreamWriter writer = new(path, append: false, Encoding.UTF8);
        Write(writer);
        return true;
    }

    public void DelAssetInfo(string fileName) => AssetList.RemoveAll(entry => entry.FileName == fileName);

    private void Write(StreamWriter writer)
    {
        foreach (AssetFileInfo entry in AssetList) writer.Write(entry.ToCsv() + "\n");
    }
}
