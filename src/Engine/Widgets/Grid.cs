using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

public enum GridArrangement { Horizontal, Vertical, CellSnap }

/// <summary>Arranges its object's children in rows and columns.</summary>
public class Grid : Behaviour
{
    private readonly List<Transform> _children = [];

    public GridArrangement Arrangement { get; set; }

    /// <summary>The maximum number of cells per row, or per column if the arrangement is vertical. 0 means unlimited.</summary>
    public int MaxPerLine { get; set; }
    public float CellWidth { get; set; } = 200;
    public float CellHeight { get; set; } = 200;

    /// <summary>
    /// The point of the grid that is placed at the object's position: (0, 0) is the centre of the lower left cell, (1, 1) that of the upper
    /// right one.
    /// </summary>
    public Vector2 Pivot { get; set; } = new(0, 1);

    /// <summary>Whether children move smoothly to their new positions.</summary>
    public bool AnimateSmoothly { get; set; }

    /// <summary>Set this to update the layout in the next frame.</summary>
    [NotStored]
    public bool RepositionNow { get; set; } = true;

    protected internal override void OnUpdate()
    {
        if (RepositionNow) Reposition();
    }

    public void Reposition()
    {
        _children.Clear();
        foreach (Transform child in Transform.Children)
        {
            if (child.Owner.Active) _children.Add(child);
        }
        ResetPosition(_children);
    }

    /// <summary>Moves each child to its cell.</summary>
    protected virtual void ResetPosition(IReadOnlyList<Transform> children)
    {
        RepositionNow = false;
        int column = 0, line = 0, longest = 0;
        for (int i = 0; i < children.Count; i++)
        {
            Vector3 place = new(column * CellWidth, -line * CellHeight, children[i].LocalPosition.Z);
            if (Arrangement == GridArrangement.Vertical) (place.X, place.Y) = (line * CellWidth, -column * CellHeight);
            Place(children[i], Arrangement == GridArrangement.CellSnap ? Snap(children[i].LocalPosition) : place);
            longest = Math.Max(longest, column);
            if (++column != MaxPerLine) continue;
            (column, line) = (0, line + 1);
        }
        MoveToPivot(longest, column == 0 ? line - 1 : line);
    }

    /// <summary>Returns the centre of the cell that is nearest to a position.</summary>
    protected Vector3 Snap(Vector3 place) => new(
        CellWidth > 0 ? MathF.Round(place.X / CellWidth) * CellWidth : place.X,
        CellHeight > 0 ? MathF.Round(place.Y / CellHeight) * CellHeight : place.Y,
        place.Z);

    protected void Place(Transform child, Vector3 place)
    {
        if (AnimateSmoothly && Vector3.DistanceSquared(place, child.LocalPosition) >= 0.0001f) SpringPosition.Begin(child.Owner, place, 15);
        else child.LocalPosition = place;
    }

    /// <param name="longest">The index of the last cell in the longest row (or column, if the arrangement is vertical).</param>
    /// <param name="lines">The index of the last row (or column).</param>
    protected void MoveToPivot(int longest, int lines)
    {
        if (Pivot == new Vector2(0, 1)) return;
        (int across, int down) = Arrangement == GridArrangement.Horizontal ? (longest, lines) : (lines, longest);
        Vector3 off = new(across * CellWidth * Pivot.X, -down * CellHeight * (1 - Pivot.Y), 0);
        foreach (Transform child in Transform.Children)
        {
            if (child.Owner.Get<SpringPosition>() is { IsRunning: true } spring) spring.Target -= off;
            else child.LocalPosition -= off;
        }
    }
}
