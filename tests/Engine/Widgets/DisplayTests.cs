/*
 * Checks where and how large widgets in the scene are painted when a perspective camera looks at
 * them. The constructor sets up a tilted camera and a scaled-down widget root, AddDisplay() hangs
 * named displays under that root, and Paint() returns what the painter produces for the current
 * state. The tests compare these commands with sizes and positions calculated from the camera.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Widgets that float above objects in the scene, such as names and health bars.</summary>
public sealed class DisplayTests : IDisposable
{
    private readonly NullBackend _window = new();
    private readonly EngineLoop _loop;
    private readonly SceneObject _root;
    private readonly Camera _camera;

    public DisplayTests()
    {
        _loop = new EngineLoop(_window, new EngineOptions());
        _root = new SceneObject("displays");
        _camera = new SceneObject("camera") { Tag = "MainCamera" }.Add<Camera>();
        _root.Transform.LocalScale = new Vector3(0.01f);
        _root.Add<WidgetRoot>().InScene = true;
        _camera.FieldOfView = 16;
        // The camera is √(19² + 32² + 19²) ≈ 41.8 units from the origin. With a field of view of
        // 16 degrees it sees 2 * 41.8 * tan 8° ≈ 11.7 units there, from which the 64 pixels per
        // unit in the test below follow.
        _camera.Transform.Position = new Vector3(19, 32, -19);
        _camera.Transform.LookAt(Vector3.Zero, Vector3.UnitY);
    }

    public void Dispose() => _loop.Dispose();

    private SceneObject AddDisplay(string name, Vector3 place)
    {
        SceneObject display = new(name, _root);
        display.Add<Panel>();
        display.Transform.Position = place;
        // Taking over the camera's rotation makes the display face the screen squarely, so its
        // text isn't slanted.
        display.Transform.Rotation = _camera.Transform.Rotation;
        Label label = new SceneObject("text", display).Add<Label>();
        (label.Text, label.Transform.LocalPosition) = (name, new Vector3(0, 20, 0));
        return display;
    }

    private List<PaintCommand> Paint()
    {
        // The painter adds to the loop's own list, so it is emptied first. The copy that is
        // returned survives the next call.
        _loop.Picture.Screen.Clear();
        new WidgetPainter().Run(0);
        return [.. _loop.Picture.Screen.Commands];
    }

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(2000, 1500)]
    [InlineData(1920, 600)]
    public void Names_above_roles_have_the_same_size_at_any_distance_from_the_camera(int width, int height)
    {
        _window.ScreenSize = new Vector2(width, height);
        float pixels = DesignSpace.Scale;
        new SceneObject("UIRoot").Add<WidgetRoot>().Owner.Add<Label>().Text = "menu";
        AddDisplay("near", new Vector3(5, 0, -5));
        AddDisplay("far", new Vector3(-4, 0, 4));
        // This one is far above the camera's view and must be missing from the painted names.
        AddDisplay("lifted", new Vector3(0, 10000, 0));
        SceneObject first = AddDisplay("first", Vector3.Zero);
        // Created last but moved to the front of its siblings, it must be painted first.
        first.Transform.SiblingIndex = 0;

        List<PaintCommand> painted = Paint();
        Assert.Equal(["first", "near", "far", "menu"], painted.Select(command => command.Text));
        Assert.Equal(painted[1].Area.Height, painted[2].Area.Height);
        // At this distance, a scene unit is 64 pixels long on a screen 750 pixels high. A widget unit is a hundredth of a scene unit.
        float unit = 0.64f * height / 750;
        Assert.Equal(24 * unit, painted[0].Area.Height * pixels, 0.5f);
        // Screen positions count upwards from the bottom, painted areas downwards from the top,
        // hence the subtraction. The label is 20 widget units above its display.
        Vector3 seen = _camera.WorldToScreen(new Vector3(5, 0, -5));
        Assert.Equal(height - seen.Y - 20 * unit, (painted[1].Area.Y + painted[1].Area.Height * 0.6f) * pixels, 2f);

        // Displays in the scene need a camera, while the menu on the screen is painted without
        // one.
        _camera.Enabled = false;
        Assert.Equal("menu", Assert.Single(Paint()).Text);
    }

    [Fact]
    public void The_name_and_health_bar_above_a_running_role_move_together()
    {
        SceneObject display = AddDisplay("A runner", Vector3.Zero);
        Sprite bar = new SceneObject("bar", display).Add<Sprite>();
        bar.Atlas = new Atlas();
        bar.Atlas.Add(new AtlasEntry("bar", new Texture(8, 8, new byte[256]), new Rect(0, 0, 8, 8)));
        bar.SpriteName = "bar";
        HashSet<string> shapes = [];
        HashSet<Vector2> places = [];
        for (int i = 0; i < 50; i++)
        {
            display.Transform.Position += new Vector3(0.013f, 0, 0.007f);
            List<PaintCommand> painted = Paint();
            // The text is painted first and the bar second. Letter positions are taken relative to
            // the bar, so rounding the two separately would change the distances between them from
            // step to step.
            Vector2 at = new(painted[1].Area.X, painted[1].Area.Y);
            List<Vector2> letters = [];
            TextWalk text = new(painted[0], 1);
            while (text.Next()) letters.Add(text.At - at);
            shapes.Add(string.Join(' ', letters.Select(letter => $"{letter.X:0.00},{letter.Y:0.00}")));
            places.Add(at);
        }
        // Proves that the bar really moved; otherwise, a single shape would say nothing.
        Assert.True(places.Count > 10);
        Assert.Single(shapes);
    }
}
