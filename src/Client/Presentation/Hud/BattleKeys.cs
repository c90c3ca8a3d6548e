using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The function of a key or mouse button in battles.</summary>
public enum KeyUse
{
    None,
    Up, Down, Left, Right,
    /// <summary>Uses a skill immediately, aimed at the mouse pointer, and repeats it while the key is held.</summary>
    Strike1, Strike2, Strike3,
    /// <summary>Aims a skill at the mouse pointer while the key is held, and uses the skill when the key is released.</summary>
    Skill1, Skill2, Skill3,
    /// <summary>Like Skill1 to Skill3, but if the key is only tapped, the skill is used with automatic aim.</summary>
    Tap1, Tap2, Tap3,
    /// <summary>Taps the button for climbing or diving. If both buttons are visible, taps the one that is lower on the screen.</summary>
    Function,
}

/// <summary>
/// Converts keyboard and mouse input to simulated touches on the joysticks, so that the same rules apply to all input. Clicks on UI
/// controls aren't converted.
/// </summary>
public sealed class BattleKeys : Component
{
    private const int MoveFinger = 100, FunctionFinger = 101, FirstSkillFinger = 102;
    private const int Skills = 3;

    /// <summary>
    /// The minimum duration of a simulated touch in rendered frames. A skill's joystick needs this time to read and show the aim.
    /// </summary>
    private const int ShortestPress = 3;

    /// <summary>
    /// How far movement keys steer to the left of their exact direction. ClientSimulation truncates angles to whole degrees, so 135° would
    /// become 134°. A role that runs along a ledge would then push against it, and climb it by accident.
    /// </summary>
    private const float Tilt = 0.001f;

    private static readonly Dictionary<Key, KeyUse> s_uses = new()
    {
        [Key.W] = KeyUse.Up,
        [Key.S] = KeyUse.Down,
        [Key.A] = KeyUse.Left,
        [Key.D] = KeyUse.Right,
        [Key.Up] = KeyUse.Up,
        [Key.Down] = KeyUse.Down,
        [Key.Left] = KeyUse.Left,
        [Key.Right] = KeyUse.Right,
        [Key.MouseLeft] = KeyUse.Strike1,
        [Key.MouseRight] = KeyUse.Skill2,
        [Key.Space] = KeyUse.Skill3,
        [Key.J] = KeyUse.Tap1,
        [Key.K] = KeyUse.Tap2,
        [Key.L] = KeyUse.Tap3,
        [Key.F] = KeyUse.Function,
    };

    private struct Press
    {
        public Key Key;
        public int Frames;
        public bool IsDown, AimsAtPointer;

        /// <summary>
        /// True while the key is held but the skill can't be used yet. If the key is released during this time, the press is queued.
        /// </summary>
        public bool IsEarly;
    }

    private static Camera? BattleCamera => GameMain.s_cameraMain.Exists() ? GameMain.s_cameraMain : Camera.Main;

    private readonly Press[] _skills = new Press[Skills];
    private bool _steers;

    /// <summary>
    /// The direction of the movement keys that were just pressed. It is kept until a logic frame has read it, so that short presses aren't
    /// lost. It overrides opposite keys that were pressed earlier.
    /// </summary>
    private Vector2 _newDirection;
    private Button? _tapped;

    /// <summary>Assigns a function to a key. <see cref="KeyUse.None"/> removes the key's function.</summary>
    public static void Set(Key key, KeyUse use) => s_uses[key] = use;

    public static KeyUse Get(Key key) => s_uses.GetValueOrDefault(key);

    /// <summary>Returns whether a finger id belongs to a touch that is simulated by a key.</summary>
    public static bool IsKey(int finger) => finger >= MoveFinger;

    /// <summary>
    /// Returns whether a finger may touch a joystick. Each key only controls its own joystick, even if another one is at the same place.
    /// </summary>
    internal static bool CanTouch(int finger, UIJoystick joystick) => finger switch
    {
        < MoveFinger => true,
        MoveFinger => joystick is UIJoystick_Move,
        < FirstSkillFinger => false,
        _ => joystick == GameLogic.s_ui.uiJoystick_Skills[finger - FirstSkillFinger],
    };

    protected override void OnEnable() => Controls.Mapping += Map;
    protected override void OnDisable() => Controls.Mapping -= Map;

    private void Map()
    {
        UIManager ui = GameLogic.s_ui;
        if (Controls.WentDown(Key.MouseLeft)) Controls.MouseIsTaken = Get(Key.MouseLeft) != KeyUse.None && !Gui.IsTyping && Plays(ui) && !IsOnControl(ui, Controls.Pointer);
        Steer(ui.uiJoystick_Move);
        Aim(0, ui.uiJoystick_Skill1);
        Aim(1, ui.uiJoystick_Skill2);
        Aim(2, ui.uiJoystick_Skill3);
        TapFunction();
    }

    /// <summary>
    /// Returns whether the player can control the role now. Hidden joysticks mean that a menu covers the battle and receives the clicks.
    /// </summary>
    private static bool Plays(UIManager ui) => Works(ui.uiJoystick_Move) || Works(ui.uiJoystick_Skill1);

    private static bool Works(UIJoystick? joystick) => joystick is { IsRunning: true };

    /// <summary>
    /// Returns whether a click at a point belongs to a UI control. A click on an enemy that is partly hidden by a skill button is an attack,
    /// not a click on this button.
    /// </summary>
    private static bool IsOnControl(UIManager ui, Vector2 point) =>
        GameMain.s_uiCamera is { IsRunning: true } camera && camera.Under(point) != null
        || IsOnSkill(ui, point) && (BattleCamera is not { } view || FeetOfEnemy(view.ScreenRay(point)) == null);

    /// <summary>Returns whether a point in the window is on one of the skill buttons.</summary>
    internal static bool IsOnSkill(UIManager ui, Vector2 point)
    {
        foreach (UIJoystick_Skill? joystick in ui.uiJoystick_Skills)
        {
            if (joystick is { IsRunning: true } && joystick.Covers(point)) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether a key press is meant for the battle, not for a text field or another UI control. Left clicks only count while the
    /// battle has captured the mouse.
    /// </summary>
    private static bool IsOurs(Key key) => !Gui.IsTyping && (key != Key.MouseLeft || Controls.MouseIsTaken);

    private static bool IsHeld(Key key) => IsOurs(key) && Controls.IsHeld(key);
    private static bool WentDown(Key key) => IsOurs(key) && Controls.WentDown(key);

    /// <summary>Returns the combined direction of all movement keys that meet a condition. Each component is -1, 0 or 1.</summary>
    private static Vector2 Direction(Func<Key, bool> condition) => new(
        (Any(KeyUse.Right, condition) ? 1 : 0) - (Any(KeyUse.Left, condition) ? 1 : 0),
        (Any(KeyUse.Up, condition) ? 1 : 0) - (Any(KeyUse.Down, condition) ? 1 : 0));

    private static Vector2 Override(Vector2 older, Vector2 newer) => new(newer.X != 0 ? newer.X : older.X, newer.Y != 0 ? newer.Y : older.Y);

    private static bool Any(KeyUse use, Func<Key, bool> condition)
    {
        foreach ((Key key, KeyUse does) in s_uses)
        {
            if (does == use && condition(key)) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns a key that is assigned to the skill and is held or was pressed since the last rendered frame. Returns None if there is none.
    /// </summary>
    private static Key Pressed(int skill)
    {
        foreach ((Key key, KeyUse use) in s_uses)
        {
            if (use != KeyUse.Strike1 + skill && use != KeyUse.Skill1 + skill && use != KeyUse.Tap1 + skill) continue;
            if (IsHeld(key) || WentDown(key)) return key;
        }
        return Key.None;
    }

    private void Steer(UIJoystick_Move? joystick)
    {
        if (joystick is { IsSampled: true }) _newDirection = Vector2.Zero;
        _newDirection = Override(_newDirection, Direction(WentDown));
        Vector2 way = Override(Direction(IsHeld), _newDirection);
        Vector2 middle = joystick?.AreaCenter ?? Vector2.Zero;
        bool canFollow = _steers ? joystick is { joystick_KeyDown: true, move_FingerID: MoveFinger } : joystick is { joystick_KeyDown: false };
        if (way == Vector2.Zero || !canFollow || !Works(joystick) || !UIJoystick.HasBegun)
        {
            // Ends the simulated touch. If a movement key is still held, a new touch starts as soon as the joystick is available.
            _steers = false;
            _newDirection = Vector2.Zero;
            Controls.Release(MoveFinger, middle);
        }
        else if (_steers) Controls.Move(MoveFinger, middle + Vectors.Normalise(way - new Vector2(Tilt * MathF.Abs(way.Y), 0)) * joystick!.joystickRadius);
        else
        {
            _steers = true;
            Controls.Press(MoveFinger, middle);
        }
    }

    private void Aim(int skill, UIJoystick_Skill? joystick)
    {
        ref Press press = ref _skills[skill];
        int finger = FirstSkillFinger + skill;
        RoleOp? op = GameLogic.s_roles.player?.skills[skill]?.op;
        if (!press.IsDown)
        {
            if (op == null || joystick is not { IsRunning: true, joystick_KeyDown: false })
            {
                press = default;
                return;
            }
            // Once the key press is over, stop aiming at the mouse pointer. Otherwise, the pointer would override the aim of the next touch
            // on the button.
            press.AimsAtPointer &= press.IsEarly || joystick.IsPressed;
            if (press.AimsAtPointer) joystick.skill_Aim = ToPointer(joystick, op);
            Key key = Pressed(skill);
            if (key == Key.None)
            {
                if (press.IsEarly && !Controls.HasLostFocus) joystick.Ask(press.AimsAtPointer ? ToPointer(joystick, op) : Vector2.Zero);
                press.IsEarly = false;
                return;
            }
            press.AimsAtPointer = Get(key) != KeyUse.Tap1 + skill;
            if (Get(key) == KeyUse.Strike1 + skill)
            {
                if (Controls.WentDown(key)) joystick.Ask(ToPointer(joystick, op));
                else joystick.Strike(ToPointer(joystick, op));
                return;
            }
            press.IsEarly = !joystick.skill_Enable || !joystick.skill_CanUse;
            if (press.IsEarly) return;
            (press.Key, press.IsDown, press.Frames) = (key, true, 0);
            joystick.skill_FastModeMS = press.AimsAtPointer ? 0 : op.FastModeMS;
            Controls.Press(finger, joystick.AreaCenter);
            return;
        }

        press.Frames++;
        bool isTaken = op != null && joystick is { joystick_KeyDown: true } && joystick.skill_FingerID == finger;
        if (isTaken && !IsOver(press, joystick!))
        {
            Controls.Move(finger, joystick!.AreaCenter + ToAim(joystick, op!, press.Frames));
            return;
        }
        press.IsDown = false;
        // If the joystick rejected the touch in its first frame, for example because another skill has just started, the press came too
        // early. Mark it, so that it is queued.
        press.IsEarly = !isTaken && press.Frames == 1;
        // If the aiming indicator was visible, keep the aim that the player saw. Otherwise, the aim follows the mouse pointer while the
        // press is queued.
        if (isTaken) press.AimsAtPointer &= !op!.HasShownAim;
        Controls.Release(finger, joystick?.AreaCenter ?? Vector2.Zero);
        if (op != null && joystick != null) joystick.skill_FastModeMS = op.FastModeMS;
    }

    private static bool IsOver(in Press press, UIJoystick_Skill joystick)
    {
        if (IsHeld(press.Key)) return false;
        // Remove the time limit for taps. Otherwise, a slow rendered frame could turn the tap into a long press.
        bool isTap = !press.AimsAtPointer && joystick.skill_FastMode;
        if (isTap) joystick.skill_FastModeMS = uint.MaxValue;
        return press.Frames >= ShortestPress && (isTap || !joystick.skill_KeyDownHit);
    }

    /// <summary>Returns the joystick deflection that aims at the mouse pointer.</summary>
    private static Vector2 ToPointer(UIJoystick_Skill joystick, RoleOp op)
    {
        Vector2 way = OnScreen(PointerOnGround(op.skill.role));
        float share = joystick.skill_PosTex ? Math.Min(way.Length() / op.FarthestDistance, 1) : 1;
        return Vectors.Normalise(way) * (share * joystick.skill_Radius);
    }

    /// <summary>
    /// Returns where to place the simulated finger, relative to the joystick's centre. To make the joystick start to aim, the finger must
    /// move while it is outside the dead zone. Until then, it is kept outside the zone and moved slightly in every rendered frame.
    /// </summary>
    private static Vector2 ToAim(UIJoystick_Skill joystick, RoleOp op, int frames)
    {
        Vector2 way = ToPointer(joystick, op);
        if (!joystick.skill_KeyDownHit) return way;
        float least = (joystick.DeadZone + 0.02f) * joystick.skill_Radius;
        return (way == Vector2.Zero ? Vector2.UnitY : Vectors.Normalise(way)) * (Math.Max(way.Length(), least) + frames % 2);
    }

    /// <summary>
    /// Returns the horizontal vector (x, z) from the role to the enemy under the mouse pointer. If there is no enemy, returns the vector to
    /// the point on the ground under the pointer.
    /// </summary>
    private static Vector2 PointerOnGround(Role role)
    {
        if (BattleCamera is not { } camera || role.view?.GoHolder is not { } holder) return Vector2.Zero;
        Vector3 from = holder.Transform.Position;
        Ray ray = camera.ScreenRay(Controls.Pointer);
        if (ray.Direction.Y > -0.001f) return Vector2.Zero;
        Vector3 aim = FeetOfEnemy(ray) ?? ray.Origin + ray.Direction * ((from.Y - ray.Origin.Y) / ray.Direction.Y);
        return new Vector2(aim.X - from.X, aim.Z - from.Z);
    }

    /// <summary>
    /// Returns the position of the enemy whose body the ray hits, or null. The point where the ray hits the ground can't be used to aim at
    /// an enemy, because it is behind the enemy.
    /// </summary>
    private static Vector3? FeetOfEnemy(Ray ray)
    {
        Vector3? nearest = null;
        float least = float.PositiveInfinity;
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role.IsTeammate() || !role.model.Alive || role.view is not { GoHolder: { } holder } view || !view.IsUnder(ray)) continue;
            Vector3 feet = holder.Transform.Position;
            float distance = Vector3.DistanceSquared(feet, ray.Origin);
            if (distance < least) (nearest, least) = (feet, distance);
        }
        return nearest;
    }

    /// <summary>Converts a vector on the ground to a joystick's direction, where x is right and y is up on the screen.</summary>
    private static Vector2 OnScreen(Vector2 ground)
    {
        (float sin, float cos) = MathF.SinCos(CameraUtil.s_CameraAngleConst * MathF.PI / 180);
        return new Vector2(ground.X * cos + ground.Y * sin, ground.Y * cos - ground.X * sin);
    }

    /// <summary>Taps the button for climbing or diving if its key was pressed. The simulated touch ends one rendered frame later.</summary>
    private void TapFunction()
    {
        if (_tapped != null)
        {
            Controls.Release(FunctionFinger, _tapped.Exists() ? UIJoystick.InWindow(_tapped.Transform) : Vector2.Zero);
            _tapped = null;
            return;
        }
        if (Gui.IsTyping || UIManager.s_UIFuncBtnManager.Lowest is not { } button) return;
        foreach ((Key key, KeyUse use) in s_uses)
        {
            if (use != KeyUse.Function || !Controls.WentDown(key)) continue;
            _tapped = button;
            Controls.Press(FunctionFinger, UIJoystick.InWindow(button.Transform));
            return;
        }
    }
}
