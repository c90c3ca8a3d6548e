using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Reads ".picture" files, which describe a texture as a list of 2D shapes, from back to front. Each shape can be followed by "colour NAME"
/// and by "soft PIXELS", the width over which its edge fades out.
/// <code>
/// size WIDTH HEIGHT
/// box X Y WIDTH HEIGHT [round RADIUS]
/// circle X Y RADIUS
/// ring X Y RADIUS THICKNESS
/// line X Y X Y THICKNESS
/// polygon X Y X Y X Y ...
/// </code>
/// </summary>
internal static class PictureReader
{
    /// <summary>The file extension, appended to the texture's name: "Tool.png.picture" is loaded as "Tool.png".</summary>
    public const string Suffix = ".picture";

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => Read(file, lines);
    }

    private static Texture Read(AssetFile file, ContentLine lines)
    {
        ContentLine size = lines.Find("size") ?? throw lines.Error("a picture needs a line \"size WIDTH HEIGHT\"");
        float[] sides = Sides(size, new ShapeWords(size), "width and height");
        Canvas canvas = new((int)sides[0], (int)sides[1]);
        foreach (ContentLine line in lines.Below)
        {
            if (line != size) Paint(canvas, line, file);
        }
        return canvas.ToTexture();
    }

    /// <summary>Parses a width and height in pixels.</summary>
    public static float[] Sides(ContentLine line, ShapeWords words, string meaning)
    {
        float[] sides = words.Sizes(2, meaning);
        return Array.TrueForAll(sides, side => side is >= 1 and <= Texture.MaxPixels) ? sides : throw line.Error($"the width and height must be from 1 to {Texture.MaxPixels} pixels");
    }

    public static void Paint(Canvas canvas, ContentLine line, AssetFile file)
    {
        ShapeWords words = new(line);
        Color colour = file.Colour(line, words.Colour ?? "FFFFFF");
        float corner = words.Take("round", 0)[0];
        canvas.Softness = words.Take("soft", 1)[0];
        words.CheckAllTaken();
        float[] size;
        switch (line.Key)
        {
            case "box":
                size = words.Sizes(4, "x, y, width and height");
                canvas.Box(new Rect(size[0], size[1], size[2], size[3]), corner, colour);
                break;
            case "circle":
                size = words.Sizes(3, "x, y and a radius");
                canvas.Circle(new Vector2(size[0], size[1]), size[2], colour);
                break;
            case "ring":
                size = words.Sizes(4, "x, y, a radius and a thickness");
                canvas.Ring(new Vector2(size[0], size[1]), size[2], size[3], colour);
                break;
            case "line":
                size = words.Sizes(5, "two points and a thickness");
                canvas.Line(new Vector2(size[0], size[1]), new Vector2(size[2], size[3]), size[4], colour);
                break;
            case "polygon":
                canvas.Polygon(words.Points(3, "at least three points"), colour);
                break;
            default:
                throw line.Error($"unknown 2D shape \"{line.Key}\"{NearestName.Offer(line.Key, ["box", "circle", "ring", "line", "polygon"])}");
        }
    }
}
