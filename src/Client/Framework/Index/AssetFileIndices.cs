using System;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace QVEngine;

/// <summary>A file index in memory: its lines in file order, names that appear twice included.</summary>
public sealed class AssetFileIndices
{
    public List<AssetFileInfo> AssetList { get; set; } = [];

    /// <summary>Adds the entry of a line; an empty or wrong one adds none.</summary>
    public void Add(string? data)
    {
        if (AssetFileInfo.FromCsv(data) is { } entry) AssetList.Add(entry);
    }

    /// <summary>Adds the lines of a stream to those already here. What was read before a failure stays.</summary>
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

    /// <summary>Takes the lines of a file in place of those here. A file that can't be read raises an error.</summary>
    public void Load(string? path)
    {
        AssetList.Clear();
        if (string.IsNullOrEmpty(path)) return;
        foreach (string line in File.ReadLines(path)) Add(line);
    }

    /// <summary>Writes every entry where the stream stands.</summary>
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

    /// <summary>Writes a new file. One that can't be written raises an error.</summary>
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
