
namespace Zorva.Desktop;

internal static class Pixels
{
    /// <summary>Packs a colour into four bytes, which are stored in memory as red, green, blue, alpha.</summary>
    public static uint Pack(Color colour) => Byte(colour.R) | Byte(colour.G) << 8 | Byte(colour.B) << 16 | Byte(colour.A) << 24;

    private static uint Byte(float channel) => (uint)(System.Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
