using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QVEngine;

/// <summary>A screen size, written as "width.height" with the longer side first.</summary>
public sealed class QvResolution
{
    private static readonly DottedValues<QvResolution> s_AllResolution = new(2, static n => new(n[0], n[1]));

    public QvResolution(int width, int height)
    {
        if (width < 0 || height < 0) return;
        Width = Math.Max(width, height);
        Height = Math.Min(width, height);
    }

    /// <summary>A special value for content that suits all screen sizes.</summary>
    public static QvResolution Autofit { get; } =
        FromInt(EngineConfig.Autofit_Resolution_Width, EngineConfig.Autofit_Resolution_Height)!;

    public int Width { get; }
    public int Height { get; }
    public int Diagonal => (int)MathF.Sqrt(Width * Width + Height * Height);
    public float Radio => Height == 0 ? 1 : (float)Width / Height;

    public static QvResolution? FromString(string? text) => s_AllResolution.Read(text);

    public static QvResolution? FromInt(int width, int height) => FromString(ToString(width, height));

    public static bool IsResolution(string? text) => IsResolution(text, out _, out _);

    public static bool IsResolution(string? text, out int width, out int height)
    {
        bool isOne = s_AllResolution.Parse(text, out int[] numbers);
        (width, height) = (numbers[0], numbers[1]);
        return isOne;
    }

    public static bool IsAutofit(QvResolution? resolution) => resolution == Autofit;

    public static bool IsNullOrAutofit([NotNullWhen(false)] QvResolution? resolution) =>
        resolution == null || resolution == Autofit;

    public static bool operator >(QvResolution a, QvResolution b) =>
        (a.Width, a.Height).CompareTo((b.Width, b.Height)) > 0;

    public static bool operator <(QvResolution a, QvResolution b) => b > a;
    public static bool operator <=(QvResolution a, QvResolution b) => !(a > b);
    public static bool operator >=(QvResolution a, QvResolution b) => !(b > a);

    public static string ToString(int width, int height) => string.Create(CultureInfo.InvariantCulture, $"{width}.{height}");

    public override string ToString() => ToString(Width, Height);
}
