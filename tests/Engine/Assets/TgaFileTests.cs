/*
 * Feeds TgaFile.Read two tiny pictures as raw bytes and checks the decoded pixels, covering both
 * row orders and both plain and packed data.
 */
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class TgaFileTests
{
    // Two by two pixels: red, red, red, green from the first row in the file.
    [Theory]
    [InlineData("plain, bottom row first", new byte[] { 0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0, 2, 0, 24, 0, 0, 0, 255, 0, 0, 255, 0, 0, 255, 0, 255, 0 }, 1)]
    [InlineData("packed, top row first", new byte[] { 0, 0, 10, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0, 2, 0, 32, 32, 0x82, 0, 0, 255, 255, 0, 0, 255, 0, 255 }, 3)]
    public void A_picture_is_read_in_each_form(string form, byte[] file, int green)
    {
        Texture? texture = TgaFile.Read(file);
        Assert.True(texture is { Width: 2, Height: 2 }, form);
        for (int i = 0; i < 4; i++)
        {
            // The result is RGBA with the top row first, so the file's last pixel lands at index 1
            // or 3.
            byte[] expected = i == green ? [0, 255, 0, 255] : [255, 0, 0, 255];
            Assert.Equal(expected, texture.Pixels![(i * 4)..(i * 4 + 4)]);
        }
        // With one byte cut off, the result is null.
        Assert.Null(TgaFile.Read(file[..^1]));
    }
}
