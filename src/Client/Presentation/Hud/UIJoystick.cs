using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

public enum JoystickAreaType { Rect, Circle }

/// <summary>A part of the screen that one finger at a time holds and steers with. Places are pixels of the window from its lower left.</summary>
public abstract class UIJoystick : Behaviour
{
    // Set by the scripts before the first picture.
    public string? joystickName;
    public JoystickAreaType joystickAreaType;
    public Rect joystickAreaRect;

    /// <summary>Of a round area; for steering also how far the knob goes.</summary>
    public float joystickRadius = 100;

    // Only for scripts.
    public string? joystickKeyName_Top, joystickKeyName_Bottom, joystickKeyName_Left, joystickKeyName_Right;

    /// <summary>The knob, and what it moves over.</summary>
    public SceneObject? joystickGoTex, joystickGoTexBg;

    /// <summary>Only the knob moves.</summary>
    public bool joystick_FixTex;
    public bool joystick_Debug;

    /// <summary>A finger holds it.</summary>
    public bool joystick_KeyDown;

    /// <summary>Where that finger points: a vector of length 1, or 0.</summary>
    public Vector2 joystick_Position;

    /// <summary>Its pictures show.</summary>
    protected bool _joystick_Enable;

    /// <summary>The middle of the area as it was at the start.</summary>
    protected Vector2 _joystickAreaCenter;

    private Vector2 _window;

    public Vector2 AreaCenter => _joystickAreaCenter;

    protected override void OnStart()
    {
        _window = Device.ScreenSize;
        if (joystickAreaRect == default) GameUtil.LogError("UIJoystick.Start: Working Area is zero !", GameUtil.CHANNEL_COMMON, true);
        else init();
    }

    protected override void OnUpdate()
    {
        if (Device.ScreenSize != _window) FollowWindow();
        if (GameMain.s_gameLogic.HasPreOver()) updateJoystick(Controls.Fingers);
    }

    /// <summary>The window has another size. The area stays at its corner, and whoever holds it takes it anew there.</summary>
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

    protected virtual void Grow(float growth) => joystickRadius *= growth;

    protected void init() => _joystickAreaCenter = joystickAreaRect.Centre;

    /// <summary>Lets go. What the finger does until it leaves the screen counts no more.</summary>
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

    /// <summary>What shows as soon as a finger holds it.</summary>
    protected virtual void showTex()
    {
        Show(joystickGoTexBg, true);
        Show(joystickGoTex, true);
    }

    /// <summary>Whether a finger may take it there.</summary>
    public bool Covers(Vector2 point) => joystickAreaType == JoystickAreaType.Circle
        ? isTouchValid(_joystickAreaCenter, point, joystickRadius)
        : joystickAreaRect.Contains(point);

    protected static bool isTouchValid(Vector2 vCenter, Vector2 vTouch, float radius) => Vector2.DistanceSquared(vCenter, vTouch) <= radius * radius;

    protected static bool isMoved(Vector2 vLen) => vLen.LengthSquared() > 0.001f;

    protected static void Show(SceneObject? picture, bool shown)
    {
        if (picture.Exists()) picture.Active = shown;
    }

    private static void Place(SceneObject picture, Vector2 point)
    {
        Vector2 place = DesignSpace.FromWindow(point);
        picture.Transform.Position = new Vector3(place, picture.Transform.Position.Z);
    }
}
