using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Collects all visible widgets and sorts them from back to front. The memory is reused in every frame.</summary>
internal sealed partial class WidgetLayers
{
    private readonly record struct Entry(Widget Widget, WidgetPlace Place, float Sunk, ClickListener? Listener, int PanelDepth, int Panel, int Order);

    /// <summary>
    /// Properties that widgets inherit from their parents. Centre and Size are those of the enclosing widget or, if there is none, of the
    /// screen, in units of the <see cref="WidgetRoot"/>.
    /// </summary>
    private readonly record struct Surroundings(Vector2 Centre, Vector2 Size, Color Tint, float Sunk, ClickListener? Listener, int PanelDepth, int Panel);

    private readonly List<Entry> _entries = [];
    private int _panels;

    // The size of one unit of the current WidgetRoot, in design pixels. This is 1 unless the root sets its own width or height.
    private Vector2 _scale;

    // Transforms from world space to the units of the current WidgetRoot.
    private Matrix4x4 _toRoot;

    public void Collect()
    {
        _entries.Clear();
        _panels = 0;
        _toRoot = Matrix4x4.Identity;
        foreach (WidgetRoot root in World.Current.Visible.WidgetRoots)
        {
            if (root.InScene) continue;
            Vector2 size = new(root.ManualWidth, root.ManualHeight);
            _scale = EngineOptions.DesignSize / size;
            // DesignSpace.Size covers the whole window, unlike EngineOptions.DesignSize, so anchored widgets reach the edges of the window.
            Collect(root.Owner, new Surroundings(Vector2.Zero, DesignSpace.Size / _scale, Color.White, 0, null, 0, 0));
        }
        Sort();
    }

    private void Sort() => _entries.Sort(static (a, b) =>
        a.PanelDepth != b.PanelDepth ? a.PanelDepth.CompareTo(b.PanelDepth)
        : a.Panel != b.Panel ? a.Panel.CompareTo(b.Panel)
        : a.Widget.Depth != b.Widget.Depth ? a.Widget.Depth.CompareTo(b.Widget.Depth)
        : a.Order.CompareTo(b.Order));

    public void Paint(Painter2D painter)
    {
        int order = Shader.TransparentQueue;
        foreach (Entry entry in _entries)
        {
            Rect area = entry.Place.Area;
            (entry.Widget.RenderQueue, entry.Widget.SortingOrder) = (order++, entry.PanelDepth);
            try
            {
                entry.Widget.OnRender();
                entry.Widget.Paint(painter, entry.Place with { Area = area with { Y = area.Y + entry.Sunk } });
            }
            catch (Exception e)
            {
                // A faulty widget must not prevent the others from being drawn.
                EngineLog.Error(e, entry.Widget);
            }
        }
    }

    /// <summary>Returns the topmost click listener at a position, or null. Widgets without a listener don't block clicks.</summary>
    public ClickListener? At(Vector2 point)
    {
        for (int i = _entries.Count - 1; i >= 0; i--)
        {
            if (_entries[i].Listener is { } listener && _entries[i].Place.Area.Contains(point)) return listener;
        }
        return null;
    }

    private void Collect(SceneObject o, Surroundings around)
    {
        if (!o.ActiveInTree) return;
        IReadOnlyList<Component> components = o.Components;
        for (int i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Anchor { IsRunning: true } anchor:
                    anchor.Place(around.Centre, around.Size);
                    break;
                case Panel { IsRunning: true } panel:
                    around = around with { Tint = around.Tint * new Color(1, 1, 1, panel.Alpha), PanelDepth = panel.Depth, Panel = ++_panels };
                    break;
                case ClickListener listener:
                    around = around with { Listener = listener };
                    if (listener is Button button) around = around with { Tint = around.Tint * button.Tint, Sunk = around.Sunk + button.Sunk };
                    break;
            }
        }

        Matrix4x4 world = o.Transform.LocalToWorld * _toRoot;
        Vector2 centre = new(world.M41, world.M42), scale = new(world.M11, world.M22);
        Surroundings inside = around;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not Widget { IsRunning: true } widget) continue;
            inside = around with { Centre = centre, Size = new Vector2(widget.Width, widget.Height) * scale };
            Vector2 size = inside.Size * _scale;
            Vector2 corner = DesignSpace.ToPainter(centre * _scale) - size / 2;
            WidgetPlace place = new(new Rect(corner.X, corner.Y, size.X, size.Y), scale.Y * _scale.Y, widget.Color * around.Tint);
            _entries.Add(new Entry(widget, place, around.Sunk * _scale.Y, around.Listener, around.PanelDepth, around.Panel, _entries.Count));
        }

        IReadOnlyList<Transform> children = o.Transform.Children;
        for (int i = 0; i < children.Count; i++) Collect(children[i].Owner, inside);
    }
}
