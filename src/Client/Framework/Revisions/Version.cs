using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QVEngine;

/// <summary>A content version, written as "major.mid.min".</summary>
public sealed class Version(int major, int mid, int min)
{
    private static readonly DottedValues<Version> s_AllVersion = new(3, static n => new(n[0], n[1], n[2]));

    public static Version Empty { get; } = FromString(EngineConfig.Empty_Version)!;

    public int MajorVersion { get; } = major;
    public int MidVersion { get; } = mid;
    public int MinVersion { get; } = min;

    public static Version? FromString(string? text) => s_AllVersion.Read(text);

    public static Version? FromInt(int major, int mid, int min) => FromString(ToString(major, mid, min));

    public static bool IsVersion(string? text, out int major, out int mid, out int min)
    {
        bool isOne = s_AllVersion.Parse(text, out int[] numbers);
        (major, mid, min) = (numbers[0], numbers[1], numbers[2]);
        return isOne;
    }

    public static bool IsNullOrEmpty([NotNullWhen(false)] Version? version) => version == null || version == Empty;

    public static bool operator >(Version a, Version b) =>
        (a.MajorVersion, a.MidVersion, a.MinVersion).CompareTo((b.MajorVersion, b.MidVersion, b.MinVersion)) > 0;

    public static bool operator <(Version a, Version b) => b > a;
    public static bool operator <=(Version a, Version b) => !(a > b);
    public static bool operator >=(Version a, Version b) => !(b > a);

    public static string ToString(int major, int mid, int min) => string.Create(CultureInfo.InvariantCulture, $"{major}.{mid}.{min}");

    public override string ToString() => ToString(MajorVersion, MidVersion, MinVersion);
}
