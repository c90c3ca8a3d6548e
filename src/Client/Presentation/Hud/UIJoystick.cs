using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

public enum JoystickAreaType { Rect, Circle }

/// <summary>
/// An area of the screen that acts as a joystick for one finger at a time. Positions are in pixels from the window's lower left corner.
/// </summary>
public abstract class UIJoystick : Behaviour
{
    // Scripts set these fields before the first rendered frame.
    public string? joystickName;
    public JoystickAreaType joystickAreaType;
    public Rect joystickAreaRect;

    /// <summary>
    /// The touch area's radius in pixels, if the area is a circle. For the movement joystick, this is also how far the knob can move from
    /// the centre.
    /// </summary>
    public float joystickRadius = 100;

    /// <summary>The button on which the touch area is centred, even if the button moves. Null if the area stays in place.</summary>
    public SceneObject? joystickButton;

    // Only used by scripts.
    public string? joystickKeyName_Top, joystickKeyName_Bottom, joystickKeyName_Left, joystickKeyName_Right;

    /// <summary>The images of the joystick's knob and background.</summary>
    public SceneObject? joystickGoTex, joystickGoTexBg;

    /// <summary>If true, the background always stays in place. If false, it moves to the point where the touch started.</summary>
    public bool joystick_FixTex;
    public bool joystick_Debug;

    /// <summary>True while a finger holds the joystick.</summary>
    public bool joystick_KeyDown;

    /// <summary>The joystick's direction as a unit vector, or zero while the joystick is centred.</summary>
    public Vector2 joystick_Position;

    /// <summary>True while the joystick's images are visible.</summary>
    protected bool _joystick_Enable;

    /// <summary>The centre of the area in which the joystick can be touched.</summary>
    protected Vector2 _joystickAreaCenter;

    private Vector2 _window;

    public Vector2 AreaCenter => _joystickAreaCenter;

    /// <summary>
    /// False during the countdown of an offline battle. Short presses must be ignored then, because no logic frames run: they would be kept
    /// until the battle begins, and take effect then.
    /// </summary>
    internal static bool HasBegun => !GameLogic.s_standAlone || GameMain.s_gameServer.IsRunning;

    protected override void OnStart()
    {
        _window = Device.ScreenSize;
        if (joystickAreaRect == default) GameUtil.LogError("UIJoystick.Start: Working Area is zero !", GameUtil.CHANNEL_COMMON, true);
        else init();
    }

    protected override void OnUpdate()
    {
        if (Device.ScreenSize != _window) FollowWindow();
        if (!joystick_KeyDown && joystickButton.Exists()) CentreOn(InWindow(joystickButton.Transform));
        if (GameMain.s_gameLogic.HasPreOver() && !GameLogic.s_replayEnable) updateJoystick(Controls.Fingers);
    }

    /// <summary>Adapts the area to a new window size, keeping it at the same corner of the window. Ends the current touch.</summary>
    private void FollowWindow()
    {
        if (joystick_KeyDown) Reset();
        float growth = DesignSpace.Scale / DesignSpace.ScaleOf(_window);
        Rect area = joystickAreaRect;
        Vector2 size = Device.ScreenSize;
        float x = area.Centre.X < _window.X / 2 ? area.X * growth : size.X - (_window.X - area.X) * growth;
        float y = area.Centre.Y < _window.Y / 2 ? area.Y * growth : size.Y - (_window.Y - area.Y) * growth;
        joystickAreaRect = new Rect(x, y, area.Width * growth, area.Height * growth);
        _window = Device.ScreenSize;
        Grow(growth);
        init();
    }

    private void CentreOn(Vector2 point)
    {
        if (point == _joystickAreaCenter) return;
        Rect area = joystickAreaRect;
        joystickAreaRect = new Rect(point.X - area.Width / 2, point.Y - area.Height / 2, area.Width, area.Height);
        init();
    }

    protected virtual void Grow(float growth) => joystickRadius *= growth;

    protected void init() => _joystickAreaCenter = joystickAreaRect.Centre;

    /// <summary>Ends the current touch. Further movements of that finger are ignored.</summary>
    public virtual void Reset()
    {
        joystick_KeyDown = false;
        _joystick_Enable = false;
        Show(joystickGoTexBg, false);
        Show(joystickGoTex, false);
    }

    protected abstract void updateJoystick(IReadOnlyList<Finger> fingers);

    protected void setTexPos(bool enable, Vector2 posTexBg, Vector2 posTex)
    {
        if (!joystickGoTex.Exists() || !joystickGoTexBg.Exists()) return;
        if (!enable) Show(joystickGoTexBg, false);
        if (!enable) Show(joystickGoTex, false);
        if (enable && !_joystick_Enable) showTex();
        if (enable && !joystick_FixTex) Place(joystickGoTexBg, posTexBg);
        if (enable) Place(joystickGoTex, posTex);
        _joystick_Enable = enable;
    }

    /// <summary>Shows the joystick's images when a touch starts.</summary>
    protected virtual void showTex()
    {
        Show(joystickGoTexBg, true);
        Show(joystickGoTex, true);
    }

    /// <summary>Returns whether a point is within the joystick's area.</summary>
    public bool Covers(Vector2 point) => joystickAreaType == JoystickAreaType.Circle
        ? isTouchValid(_joystickAreaCenter, point, joystickRadius)
        : joystickAreaRect.Contains(point);

    /// <summary>Returns whether a touch that has just begun belongs to this joystick.</summary>
    protected bool IsTouchedBy(in Finger finger) => Covers(finger.Position) && BattleKeys.CanTouch(finger.Id, this);

    protected static bool isTouchValid(Vector2 vCenter, Vector2 vTouch, float radius) => Vector2.DistanceSquared(vCenter, vTouch) <= radius * radius;

    protected static bool isMoved(Vector2 vLen) => vLen.LengthSquared() > 0.001f;

    protected static void Show(SceneObject? picture, bool shown)
    {
        if (picture.Exists()) picture.Active = shown;
    }

    /// <summary>Returns the position of a widget in the window.</summary>
    internal static Vector2 InWindow(Transform widget) => DesignSpace.ToWindow(new Vector2(widget.Position.X, widget.Position.Y));

    private static void Place(SceneObject picture, Vector2 point)
    {
        Vector2 place = DesignSpace.FromWindow(point);
        picture.Transform.Position = new Vector3(place, picture.Transform.Position.Z);
    }
}
