using System;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace QVEngine;

/// <summary>A loaded file index: all its entries in file order, including duplicate names.</summary>
public sealed class AssetFileIndices
{
    public List<AssetFileInfo> AssetList { get; set; } = [];

    /// <summary>Parses a line and adds its entry. Empty and malformed lines are ignored.</summary>
    public void Add(string? data)
    {
        if (AssetFileInfo.FromCsv(data) is { } entry) AssetList.Add(entry);
    }

    /// <summary>Adds the entries of a stream. After an error, the entries read so far are kept.</summary>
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

    /// <summary>Replaces all entries by those of a file. Throws if the file can't be read.</summary>
    public void Load(string? path)
    {
        AssetList.Clear();
        if (string.IsNullOrEmpty(path)) return;
        foreach (string line in File.ReadLines(path)) Add(line);
    }

    /// <summary>Writes all entries at the stream's current position.</summary>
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

    /// <summary>Writes all entries to a file, replacing it. Throws if the file can't be written.</summary>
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
