using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

public enum GridArrangement { Horizontal, Vertical, CellSnap }

/// <summary>Lays the objects below its own in rows and columns, again whenever it is asked to.</summary>
public class Grid : Behaviour
{
    private readonly List<Transform> _children = [];

    public GridArrangement Arrangement { get; set; }

    /// <summary>After so many a new line begins; 0: never.</summary>
    public int MaxPerLine { get; set; }
    public float CellWidth { get; set; } = 200;
    public float CellHeight { get; set; } = 200;

    /// <summary>What of the grid lies at its object: 0, 0 is the lower left corner and 1, 1 the upper right one.</summary>
    public Vector2 Pivot { get; set; } = new(0, 1);

    /// <summary>Lets things glide to their places.</summary>
    public bool AnimateSmoothly { get; set; }

    /// <summary>Set to lay everything out with the next picture.</summary>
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

    /// <summary>Puts each thing in its cell.</summary>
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

    /// <summary>The middle of the nearest cell.</summary>
    protected Vector3 Snap(Vector3 place) => new(
        CellWidth > 0 ? MathF.Round(place.X / CellWidth) * CellWidth : place.X,
        CellHeight > 0 ? MathF.Round(place.Y / CellHeight) * CellHeight : place.Y,
        place.Z);

    protected void Place(Transform child, Vector3 place)
    {
        if (AnimateSmoothly && Vector3.DistanceSquared(place, child.LocalPosition) >= 0.0001f) SpringPosition.Begin(child.Owner, place, 15);
        else child.LocalPosition = place;
    }

    /// <param name="longest">The last column of the longest line.</param>
    /// <param name="lines">The last line.</param>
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
