using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A grid whose children can have different sizes. In a horizontal grid, CellWidth is the gap between neighbouring children, not the width
/// of a cell. In a vertical grid, the same applies to CellHeight.
/// </summary>
public class UIDynamicGrid : Grid
{
    protected override void ResetPosition(IReadOnlyList<Transform> children)
    {
        RepositionNow = false;
        int column = 0, line = 0, longest = 0, lines = 0;
        Vector2 passed = Vector2.Zero, gap = Vector2.Max(new Vector2(CellWidth, CellHeight), Vector2.Zero) / 2;
        for (int i = 0; i < children.Count; i++)
        {
            Rect bounds = Widget.BoundsOf(children[i].Owner);
            Vector2 half = new Vector2(bounds.Width, bounds.Height) / 2 + gap;
            if (column > 0) passed += half;
            Vector3 place = Arrangement switch
            {
                GridArrangement.Horizontal => new Vector3(passed.X, -line * CellHeight, 0),
                GridArrangement.Vertical => new Vector3(line * CellWidth, -passed.Y, 0),
                _ => Snap(children[i].LocalPosition),
            };
            Place(children[i], place with { Z = children[i].LocalPosition.Z });
            longest = Math.Max(longest, column);
            lines = Math.Max(lines, line);
            passed += half;
            if (++column != MaxPerLine) continue;
            (column, line, passed) = (0, line + 1, Vector2.Zero);
        }
        MoveToPivot(longest, lines);
    }
}
