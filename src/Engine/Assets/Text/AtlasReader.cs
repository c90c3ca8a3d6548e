using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>
/// Reads ".atlas" files, which contain several sprites. Each starts with "picture NAME WIDTH HEIGHT". An optional "border 12" keeps the
/// outer 12 pixels from being stretched. The lines below are the shapes to draw, as in <see cref="PictureReader"/>:
/// <code>
/// picture Panel 48 48 border 18
///   box 0 0 48 48 round 16 colour 2B2838D8
/// </code>
/// </summary>
internal sealed class AtlasReader(AssetFile file)
{
    // The texture's width and the gap between sprites, in pixels. Without a gap, sprites would bleed into the edges of their neighbours.
    private const int SheetWidth = 512, Gap = 2;

    private readonly record struct Picture(ContentLine Line, string Name, Rect Area, float Border);

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => new AtlasReader(file).Read(lines);
    }

    private Atlas Read(ContentLine lines)
    {
        List<Picture> pictures = Place(lines, out int height);
        Canvas canvas = new(SheetWidth, height);
        foreach (Picture picture in pictures)
        {
            canvas.Area = picture.Area;
            foreach (ContentLine shape in picture.Line.Below) PictureReader.Paint(canvas, shape, file);
        }
        Texture texture = canvas.ToTexture();
        Atlas atlas = new();
        foreach (Picture picture in pictures) atlas.Add(new AtlasEntry(picture.Name, texture, picture.Area, picture.Border));
        return atlas;
    }

    /// <summary>Reads the names and sizes of the sprites, and arranges the sprites in rows.</summary>
    /// <param name="height">Receives the total height of the rows.</param>
    private static List<Picture> Place(ContentLine lines, out int height)
    {
        List<Picture> pictures = [];
        float x = 0, y = 0;
        height = 1;
        foreach (ContentLine line in lines.Below)
        {
            string name = line.Value.Split(' ')[0];
            if (line.Key != "picture" || name.Length == 0) throw line.Error("an atlas consists of lines such as \"picture NAME WIDTH HEIGHT\"");
            if (pictures.Exists(other => other.Name == name)) throw line.Error($"there are two sprites named \"{name}\": rename one of them");
            ShapeWords words = new(line, line.Value[name.Length..]);
            float[] size = PictureReader.Sides(line, words, "a name, a width and a height");
            float border = words.Take("border", 0)[0];
            words.CheckAllTaken();
            if (size[0] > SheetWidth) throw line.Error($"a sprite can be at most {SheetWidth} pixels wide");
            if (x + size[0] > SheetWidth) (x, y) = (0, height + Gap);
            pictures.Add(new Picture(line, name, new Rect(x, y, size[0], size[1]), border));
            x += size[0] + Gap;
            height = Math.Max(height, (int)(y + size[1]));
            if (height > Texture.MaxPixels) throw line.Error("the atlas is full: move this sprite to another one");
        }
        return pictures;
    }
}
