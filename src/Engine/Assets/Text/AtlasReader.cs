using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Reads ".atlas" files: "picture NAME WIDTH HEIGHT", with "border 12" if its edges are to keep their size, and below it
/// the flat shapes that it is painted of, from back to front: "box X Y WIDTH HEIGHT round 12 colour wood",
/// "circle X Y RADIUS", "ring X Y RADIUS THICKNESS", "line X Y X Y THICKNESS", "polygon X Y X Y X Y". With "soft 20" a
/// shape's edge fades away over so many pixels.
/// </summary>
internal sealed class AtlasReader(AssetFile file)
{
    // A gap keeps neighbours from showing at a picture's edge.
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
            foreach (ContentLine shape in picture.Line.Below) Paint(canvas, shape);
        }
        Texture texture = canvas.ToTexture();
        Atlas atlas = new();
        foreach (Picture picture in pictures) atlas.Add(new AtlasEntry(picture.Name, texture, picture.Area, picture.Border));
        return atlas;
    }

    /// <summary>Puts the pictures side by side, row by row.</summary>
    private static List<Picture> Place(ContentLine lines, out int height)
    {
        List<Picture> pictures = [];
        float x = 0, y = 0;
        height = 1;
        foreach (ContentLine line in lines.Below)
        {
            string name = line.Value.Split(' ')[0];
            if (line.Key != "picture" || name.Length == 0) throw line.Error("an atlas is made of pictures: picture NAME WIDTH HEIGHT");
            ShapeWords words = new(line, line.Value[name.Length..]);
            float[] size = words.Sizes(2, "a name, a width and a height");
            float border = words.Take("border", 0)[0];
            words.CheckAllTaken();
            if (size[0] > SheetWidth) throw line.Error($"a picture is at most {SheetWidth} wide");
            if (x + size[0] > SheetWidth) (x, y) = (0, height + Gap);
            pictures.Add(new Picture(line, name, new Rect(x, y, size[0], size[1]), border));
            x += size[0] + Gap;
            height = Math.Max(height, (int)(y + size[1]));
        }
        return pictures;
    }

    private void Paint(Canvas canvas, ContentLine line)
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
                throw line.Error($"there is no flat shape named \"{line.Key}\"");
        }
    }
}
