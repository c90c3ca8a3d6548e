using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Tests;

/// <summary>Examines a <see cref="VirtualDisplay.Screenshot"/>.</summary>
internal static class ScreenImage
{
    public static int Colour(byte[] image, int x, int y)
    {
        int at = (y * VirtualDisplay.Width + x) * 3;
        return image[at] << 16 | image[at + 1] << 8 | image[at + 2];
    }

    /// <summary>
    /// Returns whether almost all of the middle of the screen has the same colour. Even a small role on plain ground covers 3 % of it, but
    /// its name and its bars, which are still visible if the scene isn't drawn, only 0.5 %.
    /// </summary>
    public static bool IsBlank(byte[] image) => Middle(image).CountBy(static colour => colour).Max(static colour => colour.Value) > 0.98 * Middle(image).Count();

    /// <summary>Returns the share of pixels in the middle of the screen that differ.</summary>
    public static double Difference(byte[] a, byte[] b) => Middle(a).Zip(Middle(b)).Average(static pair => pair.First == pair.Second ? 0 : 1.0);

    /// <summary>Returns the colours of the area in which a battle shows hardly anything but the scene.</summary>
    private static IEnumerable<int> Middle(byte[] image)
    {
        const int Left = VirtualDisplay.Width / 4, Top = VirtualDisplay.Height / 4;
        for (int y = Top; y < VirtualDisplay.Height - Top; y++)
        {
            for (int x = Left; x < VirtualDisplay.Width - Left; x++) yield return Colour(image, x, y);
        }
    }
}
