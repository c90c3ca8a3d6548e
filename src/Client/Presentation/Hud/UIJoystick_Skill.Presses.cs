using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Decides when to request a skill, so that it starts as soon as it is ready. A press that comes slightly too early is queued. While a key
// is held, its attack is repeated.
public partial class UIJoystick_Skill
{
    /// <summary>
    /// The number of logic frames after which a queued press expires. Frames in which the role uses another skill don't count.
    /// </summary>
    private const int Patience = 6;

    /// <summary>Logic frames until the cooldown is over and the role has enough energy.</summary>
    public int skill_FramesLeft;

    /// <summary>
    /// True if the skill is ready, or if the player only has to wait: for the cooldown, for energy, or for the end of another skill. False
    /// if anything else prevents it, such as a stun.
    /// </summary>
    public bool skill_NeedsOnlyTime;

    /// <summary>Number of presses that were rejected. The button shakes whenever this increases.</summary>
    public int skill_Refusals;

    /// <summary>Aim of a queued press, as a joystick deflection in pixels. Zero lets the skill aim automatically.</summary>
    public Vector2 skill_Aim;

    /// <summary>How long the button was held before a queued press, in logic frames. Counts as part of the touch that uses the skill.</summary>
    internal int HeldBefore { get; private set; }

    private int _patience;
    private bool _strikes;

    // The logic frame in which the current touch started, and how long the button was held before the queued press.
    private int _touched, _held;

    /// <summary>True while the button is pressed, a press is queued, or a held key repeats the skill.</summary>
    public bool IsPressed => joystick_KeyDown || _patience > 0 || _strikes;

    private static SkillQueue Queue => GameLogic.s_ui.skillQueue;

    private bool IsTooEarly => skill_FramesLeft > Patience;

    /// <summary>
    /// Queues a press, so that the skill is used as soon as possible. Rejects the press if the battle hasn't begun, or if the skill can't be
    /// used soon.
    /// </summary>
    /// <returns>Whether the press was queued. Only used by scripts.</returns>
    public bool Ask(Vector2 aim)
    {
        if (!HasBegun || IsTooEarly)
        {
            Refuse();
            return false;
        }
        (skill_Aim, _patience, _held) = (aim, Patience, 0);
        Queue.Add(this);
        return true;
    }

    /// <summary>
    /// Requests the use of the skill with this aim. Called in every rendered frame while the key is held, so the skill is repeated until the
    /// key is released.
    /// </summary>
    public void Strike(Vector2 aim) => (skill_Aim, _strikes) = (aim, HasBegun);

    /// <summary>
    /// Called in every logic frame. If a press is queued, uses the skill as soon as it is ready. Drops the press if it has waited too long.
    /// </summary>
    /// <param name="busy">Logic frames until the role has finished its current skill.</param>
    /// <returns>Whether the press is still queued.</returns>
    internal bool SamplePress(int busy)
    {
        if (_patience == 0) return false;
        if (IsDue(busy, 1)) Tap(_held);
        // Drop the press if it has expired, or if the skill won't be available soon, for example because another skill has used the energy.
        else if (IsTooEarly || busy == 0 && !Queue.IsWaiting && --_patience == 0)
        {
            Forget();
            Refuse();
        }
        return _patience > 0;
    }

    /// <summary>Rejects a press and logs the reason. The simulation can't log it, because the press isn't sent to the server.</summary>
    private void Refuse()
    {
        skill_Refusals++;
        if (GameLogic.s_roles.player is not { } player || !SkillLog.IsOn(GameLogType.Skill_SkillExeFailed, player.id)) return;
        RoleSkill? skill = Array.Find(player.skills, own => own?.op?.uiJoystick == this);
        string reason = skill == null ? "the role has no skill for this button"
            : !HasBegun || !GameMain.s_gameLogic.HasPreOver() ? "the battle hasn't begun"
            : skill.ExplainRefusal() ?? "the button is hidden or already pressed";
        SkillLog.Refuse("UIJoystick_Skill.Refuse", player, skill?.meta, reason);
    }

    /// <summary>Cancels a queued press.</summary>
    internal void Forget() => _patience = 0;

    /// <summary>Uses the skill if its key is held and the skill is ready or almost ready.</summary>
    /// <param name="lead">How many logic frames early the skill can be requested, to make up for the server's delay.</param>
    internal void SampleStrike(int busy, int lead)
    {
        if (_strikes && IsDue(busy, lead)) Tap(0);
        _strikes = false;
    }

    private bool IsDue(int busy, int lead)
    {
        if (joystick_KeyDown || !IsRunning || !GameMain.s_gameLogic.HasPreOver() || Queue.IsWaiting) return false;
        int left = Math.Max(skill_FramesLeft, busy);
        return left == 0 ? skill_Enable && skill_CanUse : left <= lead && skill_NeedsOnlyTime;
    }

    private void Tap(int held)
    {
        skill_Enable = skill_CanUse = true;
        HeldBefore = held;
        Take(-1, _joystickAreaCenter);
        if (skill_Aim != Vector2.Zero)
        {
            skill_FastMode = skill_KeyDownHit = false;
            joystick_Position = Vectors.Normalise(skill_Aim);
            skill_DirLen = Math.Min(skill_Aim.Length() / skill_Radius, 1);
        }
        Release();
        HeldBefore = 0;
    }
}
