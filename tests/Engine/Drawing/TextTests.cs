/*
 * Checks text measuring, clipping and line culling directly on a Painter2D, with no engine loop
 * involved. The tests measure strings, or record commands and read them back from Commands, in one
 * case letter by letter with TextWalk.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class TextTests
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so Commands starts empty and the
    /// indices below are certain.
    /// </summary>
    private readonly Painter2D _painter = new();

    [Fact]
    public void Text_is_as_wide_as_its_letters_and_as_high_as_its_lines()
    {
        Vector2 chinese = _painter.Measure("星星", 20);
        Assert.Equal(40, chinese.X);
        Assert.True(_painter.Measure("ll", 20).X < _painter.Measure("MM", 20).X);
        Assert.Equal(new Vector2(chinese.X, chinese.Y * 2), _painter.Measure("星\n星星", 20));
    }

    [Fact]
    public void Drawing_is_limited_to_the_intersection_of_all_clip_areas()
    {
        _painter.PushClip(new Rect(10, 10, 100, 100));
        _painter.PushClip(new Rect(50, 0, 100, 50));
        _painter.Quad(new Rect(0, 0, 500, 500), Color.White);
        _painter.PopClip();
        _painter.Text("a", Vector2.Zero, 20, Color.White);

        // The left edge is max(10, 50) and the right edge min(110, 150), which leaves a width of
        // 60.
        Assert.Equal(new Rect(50, 10, 60, 40), _painter.Commands[0].Clip);
        Assert.Equal(new Rect(10, 10, 100, 100), _painter.Commands[1].Clip);
    }

    [Fact]
    public void Only_the_lines_of_text_in_the_clip_area_are_laid_out()
    {
        _painter.PushClip(new Rect(0, 100, 60, 48));
        _painter.Text(string.Join('\n', Enumerable.Range(0, 5000).Select(line => line % 10 + new string('m', 500))), Vector2.Zero, 20, Color.White);
        TextWalk text = new(_painter.Commands[0], 1);
        List<int> letters = [];
        while (text.Next()) letters.Add(text.Letter.Value);
        // Lines 4 to 6 overlap the clip area. Line 3 is included because its descenders might reach into the area.
        Assert.Equal("3456", string.Concat(letters.Where(letter => letter != 'm').Select(letter => (char)letter)));
        // The four lines hold 2004 characters, so letters to the right of the area must be skipped
        // too.
        Assert.True(letters.Count < 24);
    }
}
