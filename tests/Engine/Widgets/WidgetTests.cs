/*
 * Exercises widgets on a screen of the design size: drawing order, clicks, anchors, sprites, text
 * and memory use. The constructor starts a loop with an empty backend and adds a widget root and a
 * widget camera. Paint() collects and paints the widgets directly, without a loop step, while
 * Touch() and Click() queue input and step the loop so that listeners run. Listeners made by
 * Listen() write to _clicks, which the tests compare with the expected names.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;
    private readonly SceneObject _root;
    private readonly List<string> _clicks = [];

    public WidgetTests()
    {
        _loop = new EngineLoop(_backend, new EngineOptions());
        _root = new SceneObject("UIRoot");
        _root.Add<WidgetRoot>();
        new SceneObject("UICamera").Add<WidgetCamera>();
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// The text equals the name, so tests can recognise a label by its paint command and by its
    /// clicks. Without a parent it goes directly under the root.
    /// </summary>
    private Label AddLabel(string name, SceneObject? parent = null, int depth = 0)
    {
        Label label = new SceneObject(name, parent ?? _root).Add<Label>();
        label.Text = name;
        label.Depth = depth;
        return label;
    }

    /// <summary>
    /// The recording callback is added first, so the widget's name comes before whatever later
    /// callbacks write to the list.
    /// </summary>
    private T Listen<T>(Component widget) where T : ClickListener, new()
    {
        T listener = widget.Owner.Add<T>();
        listener.Clicked.Add(clicked => _clicks.Add(clicked.Name));
        return listener;
    }

    private List<PaintCommand> Paint()
    {
        WidgetLayers layers = new();
        Painter2D painter = new();
        layers.Collect();
        layers.Paint(painter);
        return [.. painter.Commands];
    }

    // Like widget positions, x and y are relative to the centre of the screen, and y points up.
    private void Touch(RawInputKind kind, float x, float y)
    {
        _backend.Input.Add(new RawInput(kind, 0, EngineOptions.DesignSize / 2 + new Vector2(x, y)));
        // Each event gets a step of its own, so a press is handled before the release that follows
        // it.
        _loop.Step(0.02f);
    }

    private void Click(float x, float y)
    {
        Touch(RawInputKind.Press, x, y);
        Touch(RawInputKind.Release, x, y);
    }

    [Fact]
    public void Widgets_are_drawn_in_order_of_panel_depth_and_then_widget_depth()
    {
        // Panel depth comes first: "6" has a lower widget depth than "3" but is in a deeper panel.
        // "4" and "5" are equal and keep the order in which they were added. The nested list has
        // the same depth as its dialog and is still drawn after it.
        SceneObject dialog = new("dialog", _root), page = new("page", _root);
        dialog.Add<Panel>().Depth = 5;
        page.Add<Panel>().Depth = 1;
        AddLabel("6", dialog, depth: -101);
        SceneObject list = new("list", dialog);
        list.Add<Panel>().Depth = 5;
        AddLabel("7", list, depth: -200);
        AddLabel("4", page, depth: 2);
        AddLabel("5", page, depth: 2);
        AddLabel("3", page, depth: 1);
        AddLabel("2");
        AddLabel("1", depth: -101);
        AddLabel("hidden").Owner.Active = false;
        AddLabel("off").Enabled = false;

        Assert.Equal(["1", "2", "3", "4", "5", "6", "7"], Paint().Select(command => command.Text));
    }

    [Fact]
    public void Only_a_touch_that_starts_and_ends_on_a_widget_clicks_it()
    {
        ClickListener below = Listen<ClickListener>(AddLabel("below"));
        Button above = Listen<Button>(AddLabel("above", depth: 1));
        AddLabel("decoration", depth: 2);
        // The labels are 100 units wide, so "below" covers -50 to 50 and "above" covers 10 to 110.
        // They overlap from 10 to 50.
        above.Transform.LocalPosition = new Vector3(60, 0, 0);

        // This point is on all three labels. The decoration is on top but has no listener, so the
        // touch passes through to "above".
        Click(30, 49.5f);
        Click(-30, 0);
        Assert.Equal(["above", "below"], _clicks);

        // The touch starts on one button and ends on the other, so neither is clicked. Leaving the
        // button must release it at once, before the finger is lifted.
        Touch(RawInputKind.Press, 60, 0);
        Assert.True(above.Pressed);
        Touch(RawInputKind.Move, -30, 0);
        Assert.False(above.Pressed);
        Assert.True(below.Hovered && !above.Hovered);
        Touch(RawInputKind.Release, -30, 0);
        above.Enabled = false;
        // Both widgets are under this point. The disabled button doesn't react, but it still keeps
        // the click from reaching "below".
        Click(30, 0);
        Assert.Equal(["above", "below"], _clicks);
    }

    [Fact]
    public void An_error_in_a_click_callback_does_not_stop_the_other_callbacks()
    {
        ClickListener listener = Listen<ClickListener>(AddLabel("quit"));
        void Twice(SceneObject clicked) => _clicks.Add("twice");
        listener.Clicked.Add(_ => _clicks.Add("once"), once: true);
        listener.Clicked.Add(_ => throw new InvalidOperationException("broken callback"));
        listener.Clicked.Add(Twice);
        // A callback that was added twice is called twice, and Remove() below takes away one of
        // the two.
        listener.Clicked.Add(Twice);

        Click(0, 0);
        Assert.Equal(["quit", "once", "twice", "twice"], _clicks);

        _clicks.Clear();
        listener.Clicked.Remove(Twice);
        // Destroying the root runs last in the first click. The second click then finds no widget,
        // so the names appear once.
        listener.Clicked.Add(_ => _root.Destroy());
        Click(0, 0);
        Click(0, 0);
        Assert.Equal(["quit", "twice"], _clicks);
    }

    [Fact]
    public void Anchored_widgets_stay_at_their_side_of_the_screen_or_of_their_parent()
    {
        Label corner = AddLabel("corner"), badge = AddLabel("badge", corner.Owner);
        (badge.Width, badge.Height) = (20, 20);
        Anchor anchor = corner.Owner.Add<Anchor>();
        anchor.Side = new Vector2(-1, 1);
        anchor.Offset = new Vector2(10, -10);
        badge.Owner.Add<Anchor>().Side = new Vector2(1, 0);

        Paint();
        // The screen's left edge is at -667 and its top at 375. The offset of 10 and half the
        // label's size of 100 make 60.
        Assert.Equal(new Vector3(-1334 / 2f + 60, 375 - 60, 0), corner.Transform.Position);
        // The badge is placed inside its parent's right edge: 50 - 10 = 40. With a parent 200
        // wide, it becomes 100 - 10 = 90.
        Assert.Equal(new Vector3(40, 0, 0), badge.Transform.LocalPosition);

        // The root is now 1000 units high, so the top edge moves from 375 to 500.
        _root.Get<WidgetRoot>()!.ManualHeight = 1000;
        corner.Width = 200;
        Paint();
        Assert.Equal(500 - 60, corner.Transform.Position.Y);
        Assert.Equal(90, badge.Transform.LocalPosition.X);
    }

    [Fact]
    public void A_stretched_sprite_keeps_the_size_of_its_border()
    {
        Sprite sprite = new SceneObject("bar", _root).Add<Sprite>();
        sprite.Atlas = new Atlas();
        sprite.Atlas.Add(new AtlasEntry("bar", new Texture(64, 32, new byte[64 * 32 * 4]), new Rect(32, 0, 32, 32), Border: 8));
        sprite.SpriteName = "missing";
        // An unknown sprite name paints nothing and causes no error.
        Assert.Empty(Paint());

        sprite.SpriteName = "bar";
        sprite.FillAmount = 0.25f;
        List<PaintCommand> parts = Paint();
        Assert.Equal(9, parts.Count);
        // The sprite is 100 units in size and centred on a screen of 1334 × 750, so its top left
        // corner is at (667 - 50, 375 - 50).
        Assert.Equal(new Rect(617, 325, 8, 8), parts[0].Area);
        // The entry starts at pixel 32 of 64, which is 0.5. A border of 8 pixels is 8 / 64 of the
        // texture's width and 8 / 32 of its height.
        Assert.Equal(new Rect(0.5f, 0, 0.125f, 0.25f), parts[0].Uv);
        Assert.Equal(new Rect(625, 333, 84, 84), parts[4].Area);
        // A partial fill cuts the parts off by clipping at a quarter of 100 units. Their areas
        // keep their size, so the border isn't squeezed.
        Assert.All(parts, part => Assert.Equal(25, part.Clip.Width));

        sprite.FillAmount = -1;
        Assert.Empty(Paint());
    }

    [Fact]
    public void An_image_is_still_drawn_after_its_texture_is_destroyed()
    {
        Texture texture = new(1, 1, new byte[4]);
        new SceneObject("skill", _root).Add<Picture>().MainTexture = texture;
        texture.Destroy();
        Assert.Same(texture, Assert.Single(Paint()).Texture);
    }

    [Fact]
    public void Long_text_can_shrink_to_the_width_of_its_widget()
    {
        Label label = AddLabel(new string('W', 20));
        label.Shrinks = true;
        PaintCommand text = Assert.Single(Paint());
        Assert.Equal(EngineOptions.DesignSize.X / 2 - label.Width / 2, text.Area.X, 0.5f);
        // The text is measured at the height it was painted with, which shows that the font size
        // was reduced until the line fits the unchanged width.
        Assert.Equal(label.Width, Font.Default.Measure(label.Text, text.Area.Height).X, 1f);
    }

    [Fact]
    public void An_error_in_one_widget_does_not_hide_the_others()
    {
        // The faulty widget is on the root itself and throws whenever it is painted. A label
        // without text paints nothing, so one command remains.
        _root.Add<Faulty>();
        AddLabel("none").Text = null;
        AddLabel("shown");
        Assert.Equal("shown", Assert.Single(Paint()).Text);
    }

    private sealed class Faulty : Widget
    {
        protected internal override void Paint(Painter2D painter, in WidgetPlace place) => throw new InvalidOperationException();
    }

    [Fact]
    public void Drawing_an_unchanged_screen_allocates_no_memory()
    {
        for (int i = 0; i < 50; i++) Listen<Button>(AddLabel("entry " + i, depth: i % 3)).Owner.Add<Anchor>().Side = Vector2.One;
        WidgetPainter painter = new();
        // The first run lets lists and caches grow to the size they need. Clearing the picture
        // then gives the second run, which is measured, the same starting point.
        painter.Run(0);
        _loop.Picture.Screen.Clear();

        long before = GC.GetAllocatedBytesForCurrentThread();
        painter.Run(0);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Clicks a 100 × 100 button at the left edge, 300 units above the middle, in windows with various aspect ratios.</summary>
    [Theory]
    [InlineData(2000, 750, 50, 675)]
    [InlineData(1334, 1500, 50, 1050)]
    [InlineData(667, 750, 25, 525)]
    public void The_whole_interface_fits_into_a_window_of_any_shape(float width, float height, float x, float y)
    {
        // The interface is scaled by the smaller of width / 1334 and height / 750. At 667 × 750
        // that is 0.5, so the button's centre is at x = 50 * 0.5 = 25 and y = 375 + 300 * 0.5 =
        // 525.
        _backend.ScreenSize = new Vector2(width, height);
        Label label = AddLabel("Left");
        Listen<Button>(label);
        Anchor anchor = label.Owner.Add<Anchor>();
        (anchor.Side, anchor.Offset) = (new Vector2(-1, 0), new Vector2(0, 300));
        foreach (RawInputKind kind in new[] { RawInputKind.Move, RawInputKind.Press, RawInputKind.Release })
        {
            // These are window pixels, so they are queued directly: Touch() would add the centre
            // of the design size.
            _backend.Input.Add(new RawInput(kind, 0, new Vector2(x, y)));
            _loop.Step(0.02f);
        }
        Assert.Equal(["Left"], _clicks);
    }
}
