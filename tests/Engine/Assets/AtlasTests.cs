/*
 * Draws sprites and textures from text descriptions and checks single pixels of the result. The
 * content is loaded through Resources from a ContentFolder, and Pixel finds a sprite's pixel in
 * the texture of its atlas.
 */
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class AtlasTests
{
    [Fact]
    public void Sprites_for_the_user_interface_can_be_drawn_from_simple_shapes()
    {
        using ContentFolder content = new(("a.atlas", """
            picture Button 300 20 border 6
              box 0 0 300 20 round 6 colour FF0000
              polygon 10 5 20 5 20 15 10 15 colour 0000FF80
            picture Dot 300 10
              circle 5 5 4 colour 00FF00
            picture Glow 40 40
              circle 20 20 10 soft 20
            """));
        Atlas atlas = Resources.Load<Atlas>("a")!;
        AtlasEntry button = atlas.Find("Button")!, dot = atlas.Find("Dot")!;
        Assert.Equal((300, 20, 6), (button.Width, button.Height, button.Border));
        // Both pictures are 300 wide, and Dot has to lie below the 20 rows of Button, within the
        // texture.
        Assert.True(dot.Area.Y >= 20 && dot.Area.Y + 10 <= dot.Texture.Height);
        // The round corner leaves this pixel transparent.
        Assert.Equal([0, 0, 0, 0], Pixel(button, 0, 0));
        Assert.Equal([255, 0, 0, 255], Pixel(button, 100, 10));
        // Blue with alpha 128 covers opaque red: 255 * 127 / 255 = 127 red remains.
        Assert.Equal([127, 0, 128, 255], Pixel(button, 15, 10));
        Assert.Equal([0, 255, 0, 255], Pixel(dot, 5, 5));

        AtlasEntry glow = atlas.Find("Glow")!;
        Assert.InRange(Pixel(glow, 20, 20)[3], 250, 255);
        // At the circle's radius of 10, the soft edge has faded to about half.
        Assert.InRange(Pixel(glow, 30, 20)[3], 110, 140);
        Assert.InRange(Pixel(glow, 39, 20)[3], 0, 5);
    }

    [Fact]
    public void A_texture_can_be_drawn_from_simple_shapes()
    {
        using ContentFolder content = new(("Tool.png.picture", "size 8 4\nbox 4 0 4 4 colour 0000FF"));
        Texture tool = Resources.Load<Texture>("Tool.png")!;
        Assert.Equal((8, 4), (tool.Width, tool.Height));
        // With four bytes per pixel, these are the pixels 3 and 4 of the first row, on both sides
        // of the box's left edge.
        Assert.Equal([0, 0, 0, 0, 0, 0, 255, 255], tool.Pixels![12..20]);
    }

    private static byte[] Pixel(AtlasEntry entry, int x, int y)
    {
        // Rows are stored from the top, so y counts whole texture rows from the sprite's area.
        int at = (((int)entry.Area.Y + y) * entry.Texture.Width + (int)entry.Area.X + x) * 4;
        return entry.Texture.Pixels![at..(at + 4)];
    }
}
