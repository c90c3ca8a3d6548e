using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;

namespace QVEngine;

/// <summary>An entry of a file index: a file, its assets, and the language, screen size and version it is meant for.</summary>
public sealed class AssetFileInfo(string fileName) : ReversionControl
{
    public const int Min_Property = 6;

    private const char FieldEnd = '\t';
    private const char NameEnd = ';';

    private int _size;

    public string FileName { get; } = fileName;

    public string ContentHash { get; set; } = "";

    public string FileMd5 { get; set; } = "";

    public int Size { get => _size; set => _size = Math.Max(value, 0); }

    public List<string> AssetNames { get; set; } = [];

    /// <summary>Bundles that must be loaded together with this one.</summary>
    public List<string> Dependences { get; set; } = [];

    /// <summary>The URL of the file's folder. Not stored in the index.</summary>
    public string LocationPath { get; set; } = "";

    /// <summary>Whether this entry lists built-in assets, which need no bundle.</summary>
    public bool IsResourceFile => FileName == EngineConfig.Resources_Folder_Mark;

    public string ToCsv()
    {
        StringBuilder line = new();
        line.Append(FileName).Append(FieldEnd).Append(ContentHash).Append(FieldEnd).Append(FileMd5).Append(FieldEnd);
        line.Append(CultureInfo.InvariantCulture, $"{Size}").Append(FieldEnd);
        foreach (string name in AssetNames) line.Append(name).Append(NameEnd);
        line.Append(FieldEnd);
        foreach (string name in Dependences) line.Append(name).Append(NameEnd);
        if (Language.IsInvariant(Language) && QvResolution.IsAutofit(Resolution) && Version.IsNullOrEmpty(Version)) return line.ToString();

        line.Append(FieldEnd).Append(Language.IsInvariant(Language) ? "" : Language);
        line.Append(FieldEnd).Append(QvResolution.IsAutofit(Resolution) ? "" : Resolution);
        line.Append(FieldEnd).Append(Version.IsNullOrEmpty(Version) ? "" : Version);
        return line.ToString();
    }

    /// <summary>Parses a line of an index. Returns null for empty and malformed lines, and logs malformed ones.</summary>
    public static AssetFileInfo? FromCsv(string? csv)
    {
        if (string.IsNullOrEmpty(csv)) return null;
        string[] parts = csv.Split(FieldEnd);
        if (parts.Length < Min_Property)
        {
            Log.LogError("Error AssetFileInfo Small than Min_Property: " + csv);
            return null;
        }
        if (parts[0].Length == 0)
        {
            Log.LogError("Error AssetFileInfo Empty or Null Name: " + csv);
            return null;
        }

        _ = int.TryParse(parts[3], NumberStyles.Integer, CultureInfo.InvariantCulture, out int size);
        return new AssetFileInfo(parts[0])
        {
            ContentHash = parts[1],
            FileMd5 = parts[2],
            _size = size,
            AssetNames = [.. parts[4].Split(NameEnd, StringSplitOptions.RemoveEmptyEntries)],
            Dependences = [.. parts[5].Split(NameEnd, StringSplitOptions.RemoveEmptyEntries)],
            Language = Language.FromString(parts.Length > 6 ? parts[6] : null),
            Resolution = QvResolution.FromString(parts.Length > 7 ? parts[7] : null),
            Version = Version.FromString(parts.Length > 8 ? parts[8] : null),
        };
    }

    public override string ToString() => $"{ToCsv()}\t{LocationPath}\t{base.ToString()}";
}
