using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Presses that came a little too early, and keys that attack for as long as they are held. Only this machine knows of them: a
// skill is requested when that will do, so that it begins in the first logic frame in which it can.
public partial class UIJoystick_Skill
{
    /// <summary>Logic frames that a press waits, besides those in which the role uses another skill: 0.4 seconds.</summary>
    private const int Patience = 6;

    /// <summary>Logic frames until the skill is off cooldown and the role has the energy for it.</summary>
    public int skill_FramesLeft;

    /// <summary>Nothing but time stands in its way: the role is neither stunned nor dashing.</summary>
    public bool skill_NeedsOnlyTime;

    /// <summary>How many presses were in vain.</summary>
    public int skill_Refusals;

    /// <summary>Where a press that waits goes, as a finger would point, in pixels from the middle; 0 leaves that to the skill.</summary>
    public Vector2 skill_Aim;

    private int _patience;
    private bool _strikes;

    /// <summary>Somebody wants the skill.</summary>
    public bool IsPressed => joystick_KeyDown || _patience > 0 || _strikes;

    private static SkillQueue Queue => GameLogic.s_ui.skillQueue;

    /// <summary>A battle without a server counts down before its logic frames run, so nothing that waits for one would expire.</summary>
    private static bool HasBegun => !GameLogic.s_standAlone || GameMain.s_gameServer.IsRunning;

    /// <summary>Uses the skill as soon as that works, unless it takes too long.</summary>
    public void Ask(Vector2 aim)
    {
        if (HasBegun && skill_FramesLeft <= Patience)
        {
            (skill_Aim, _patience) = (aim, Patience);
            Queue.Add(this);
        }
        else skill_Refusals++;
    }

    /// <summary>The same, for as long as each rendered frame says so.</summary>
    public void Strike(Vector2 aim) => (skill_Aim, _strikes) = (aim, HasBegun);

    /// <summary>Uses the skill if a press waits for it and that works now.</summary>
    /// <param name="busy">Logic frames until the role has finished another skill.</param>
    /// <returns>Whether the press still waits.</returns>
    internal bool SamplePress(int busy)
    {
        if (_patience == 0) return false;
        if (IsDue(busy, 1))
        {
            _patience = 0;
            Tap();
        }
        else if (busy == 0 && !Queue.IsWaiting && --_patience == 0) skill_Refusals++;
        return _patience > 0;
    }

    /// <summary>The same for a key that is held.</summary>
    /// <param name="lead">Logic frames until a request comes back.</param>
    internal void SampleStrike(int busy, int lead)
    {
        if (_strikes && IsDue(busy, lead)) Tap();
        _strikes = false;
    }

    private bool IsDue(int busy, int lead)
    {
        if (joystick_KeyDown || !IsRunning || !GameMain.s_gameLogic.HasPreOver() || Queue.IsWaiting) return false;
        int left = Math.Max(skill_FramesLeft, busy);
        return left == 0 ? skill_Enable && skill_CanUse : left <= lead && skill_NeedsOnlyTime;
    }

    private void Tap()
    {
        skill_Enable = skill_CanUse = true;
        Take(-1, _joystickAreaCenter);
        if (skill_Aim != Vector2.Zero)
        {
            skill_FastMode = skill_KeyDownHit = false;
            joystick_Position = Vectors.Normalise(skill_Aim);
            skill_DirLen = Math.Min(skill_Aim.Length() / skill_Radius, 1);
        }
        Release();
    }
}
