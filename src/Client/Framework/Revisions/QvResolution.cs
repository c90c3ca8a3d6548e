using System;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QVEngine;

/// <summary>
/// A screen size, "width.height", the longer side first. One text always gives the same object, and two sizes are
/// equal only when they are the same object.
/// </summary>
public sealed class QvResolution
{
    // Index files are parsed on worker threads too.
    private static readonly ConcurrentDictionary<string, QvResolution> s_AllResolution = new();

    public QvResolution(int width, int height)
    {
        if (width < 0 || height < 0) return;
        Width = Math.Max(width, height);
        Height = Math.Min(width, height);
    }

    /// <summary>Fits every screen.</summary>
    public static QvResolution Autofit { get; } =
        FromInt(EngineConfig.Autofit_Resolution_Width, EngineConfig.Autofit_Resolution_Height)!;

    public int Width { get; }
    public int Height { get; }
    public int Diagonal => (int)MathF.Sqrt(Width * Width + Height * Height);
    public float Radio => Height == 0 ? 1 : (float)Width / Height;

    public static QvResolution? FromString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (s_AllResolution.TryGetValue(text, out QvResolution? known)) return known;
        return IsResolution(text, out int width, out int height)
            ? s_AllResolution.GetOrAdd(text, new QvResolution(width, height))
            : null;
    }

    public static QvResolution? FromInt(int width, int height) => FromString(ToString(width, height));

    public static bool IsResolution(string? text) => IsResolution(text, out _, out _);

    public static bool IsResolution(string? text, out int width, out int height)
    {
        width = height = 0;
        string[] parts = text?.Split('.') ?? [];
        if (parts.Length != 2) return false;
        bool parsed = int.TryParse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out width)
            & int.TryParse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out height);
        return parsed && width >= 0 && height >= 0;
    }

    public static bool IsAutofit(QvResolution? resolution) => resolution == Autofit;

    public static bool IsNullOrAutofit([NotNullWhen(false)] QvResolution? resolution) =>
        resolution == null || resolution == Autofit;

    public static bool operator >(QvResolution a, QvResolution b) =>
        (a.Width, a.Height).CompareTo((b.Width, b.Height)) > 0;

    public static bool operator <(QvResolution a, QvResolution b) => b > a;
    public static bool operator <=(QvResolution a, QvResolution b) => !(a > b);
    public static bool operator >=(QvResolution a, QvResolution b) => !(b > a);

    public static string ToString(int width, int height) =>
        string.Create(CultureInfo.InvariantCulture, $"{width}.{height}");

    public override string ToString() => ToString(Width, Height);
}
