using System;
using System.Numerics;
using System.Text;

namespace Zorva.Engine;

/// <summary>
/// Enumerates the characters of a text with their positions in window pixels, skipping lines outside the clip area. The distance of each
/// character from the start of its line is rounded to whole pixels, so that the spacing doesn't change while the text moves.
/// </summary>
/// <param name="scale">Window pixels per design pixel.</param>
public ref struct TextWalk(in PaintCommand command, float scale)
{
    private readonly float _size = command.Area.Height * scale;
    private readonly float _left = MathF.Round(command.Area.X * scale);
    private readonly float _right = (command.Clip.X + command.Clip.Width) * scale;
    private readonly float _first = command.Clip.Y * scale;
    private readonly float _last = (command.Clip.Y + command.Clip.Height) * scale;

    private ReadOnlySpan<char> _below = command.Text;
    private float _top = command.Area.Y * scale;
    private bool _isOver;
    private SpanRuneEnumerator _line;
    private float _passed;

    public Rune Letter { get; private set; }

    /// <summary>The left end of the character's baseline, in window pixels.</summary>
    public Vector2 At { get; private set; }

    public bool Next()
    {
        while (true)
        {
            while (_line.MoveNext())
            {
                Letter = _line.Current;
                At = At with { X = _left + MathF.Round(_passed) };
                _passed += Font.Default.Width(Letter.Value) * _size;
                if (At.X > _right) _line = default;
                else if (!Rune.IsWhiteSpace(Letter)) return true;
            }
            if (!NextLine()) return false;
        }
    }

    private bool NextLine()
    {
        while (!_isOver && _top < _last)
        {
            int end = _below.IndexOf('\n');
            ReadOnlySpan<char> line = end < 0 ? _below : _below[..end];
            _below = _below[line.Length..];
            if (end < 0) _isOver = true;
            else _below = _below[1..];
            float top = _top, step = _size * Font.Default.LineHeight;
            _top += step;
            // Skip lines above the clip area, with a margin for outlines and descenders.
            if (top + 1.5f * step < _first) continue;
            _line = line.EnumerateRunes();
            _passed = 0;
            At = new Vector2(_left, MathF.Round(top + _size * Font.Default.BaseLine));
            return true;
        }
        return false;
    }
}
