using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

// This part handles health bars and other widgets that are attached to positions in the scene.
internal sealed partial class WidgetLayers
{
    // Widgets whose position is more than this many pixels outside the screen are skipped. No widget is large enough to still be visible
    // there, and some are hidden on purpose by moving them far away.
    private const float Margin = 300;

    public void CollectDisplays()
    {
        _entries.Clear();
        _panels = 0;
        _scale = Vector2.One;
        if (Camera.Main is not { } camera) return;
        float unit = UnitOf(camera);
        foreach (WidgetRoot root in World.Current.Visible.WidgetRoots)
        {
            if (root.InScene) CollectDisplays(root.Owner, camera, unit);
        }
        Sort();
    }

    private void CollectDisplays(SceneObject o, Camera camera, float unit)
    {
        if (!o.ActiveInTree) return;
        if (o.Get<Panel>() != null)
        {
            if (Face(camera, unit, o.Transform.Position)) Collect(o, new Surroundings(Vector2.Zero, Vector2.Zero, Color.White, 0, null, 0, 0));
            return;
        }
        IReadOnlyList<Transform> children = o.Transform.Children;
        for (int i = 0; i < children.Count; i++) CollectDisplays(children[i].Owner, camera, unit);
    }

    /// <summary>
    /// Returns the size of a world unit in design pixels, measured on the ground at the centre of the screen. All widgets in the scene use
    /// this scale regardless of their distance, so that health bars are comparable and names don't change their size while a role moves.
    /// </summary>
    private static float UnitOf(Camera camera)
    {
        float down = -camera.Transform.Forward.Y, height = camera.Transform.Position.Y;
        float distance = camera.Flat ? 1 : down > 0.1f && height > 0 ? height / down : 10;
        return DesignSpace.Size.Y / 2 * camera.Projection().M22 / distance;
    }

    /// <summary>Sets the transform for drawing a widget flat on the screen, at its projected position. Returns false if it is off-screen.</summary>
    private bool Face(Camera camera, float unit, Vector3 place)
    {
        Vector3 pixel = camera.WorldToScreen(place);
        Vector2 at = new(pixel.X, pixel.Y), window = Device.ScreenSize;
        if (pixel.Z <= 0 || at.X < -Margin || at.Y < -Margin || at.X > window.X + Margin || at.Y > window.Y + Margin) return false;
        // Round to whole pixels, so that all parts of the widget move together.
        Vector2 centre = DesignSpace.FromWindow(new Vector2(MathF.Round(at.X), MathF.Round(at.Y)));
        _toRoot = camera.View * Matrix4x4.CreateScale(unit);
        Vector3 flat = Vector3.Transform(place, _toRoot);
        _toRoot.M41 += centre.X - flat.X;
        _toRoot.M42 += centre.Y - flat.Y;
        return true;
    }
}
