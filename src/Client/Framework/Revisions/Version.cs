using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QVEngine;

/// <summary>
/// A content version, "major.mid.min". One text always gives the same object, and two versions are equal only
/// when they are the same object.
/// </summary>
public sealed class Version(int major, int mid, int min)
{
    // Index files are parsed on worker threads too.
    private static readonly ConcurrentDictionary<string, Version> s_AllVersion = new();

    public static Version Empty { get; } = FromString(EngineConfig.Empty_Version)!;

    public int MajorVersion { get; } = major;
    public int MidVersion { get; } = mid;
    public int MinVersion { get; } = min;

    public static Version? FromString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (s_AllVersion.TryGetValue(text, out Version? known)) return known;
        return IsVersion(text, out int major, out int mid, out int min)
            ? s_AllVersion.GetOrAdd(text, new Version(major, mid, min))
            : null;
    }

    public static Version? FromInt(int major, int mid, int min) => FromString(ToString(major, mid, min));

    public static bool IsVersion(string? text, out int major, out int mid, out int min)
    {
        major = mid = min = 0;
        string[] parts = text?.Split('.') ?? [];
        if (parts.Length != 3) return false;
        bool parsed = int.TryParse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out major)
            & int.TryParse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out mid)
            & int.TryParse(parts[2], NumberStyles.Integer, CultureInfo.InvariantCulture, out min);
        return parsed && major >= 0 && mid >= 0 && min >= 0;
    }

    public static bool IsNullOrEmpty([NotNullWhen(false)] Version? version) => version == null || version == Empty;

    public static bool operator >(Version a, Version b) =>
        (a.MajorVersion, a.MidVersion, a.MinVersion).CompareTo((b.MajorVersion, b.MidVersion, b.MinVersion)) > 0;

    public static bool operator <(Version a, Version b) => b > a;
    public static bool operator <=(Version a, Version b) => !(a > b);
    public static bool operator >=(Version a, Version b) => !(b > a);

    public static string ToString(int major, int mid, int min) =>
        string.Create(CultureInfo.InvariantCulture, $"{major}.{mid}.{min}");

    public override string ToString() => ToString(MajorVersion, MidVersion, MinVersion);
}
