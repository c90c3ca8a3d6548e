using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Presses that came a little too early, and keys that strike as long as they are held. Only this machine knows of them: a
// skill is asked for when that will do, so that it begins in the first logic frame in which it can.
public partial class UIJoystick_Skill
{
    /// <summary>Logic frames that a press waits: 0.4 seconds.</summary>
    private const int Patience = 6;

    /// <summary>Logic frames until the skill can be used, as far as only time stands in the way.</summary>
    public int skill_FramesLeft;

    /// <summary>Nothing else does: the role is neither stunned nor dashing.</summary>
    public bool skill_NeedsOnlyTime;

    /// <summary>How many presses were in vain.</summary>
    public int skill_Refusals;

    /// <summary>Where a press that waits goes, as a finger would point, in pixels from the middle; 0 leaves that to the skill.</summary>
    public Vector2 skill_Aim;

    private int _patience, _lastUse = -RoleSkill.s_skillCommmonCD;
    private bool _strikes;

    /// <summary>Somebody wants the skill.</summary>
    public bool IsPressed => joystick_KeyDown || _patience > 0 || _strikes;

    /// <summary>Uses the skill as soon as that works. False when it takes too long.</summary>
    public bool Ask(Vector2 aim)
    {
        bool can = skill_FramesLeft <= Patience;
        if (can) (skill_Aim, _patience) = (aim, Patience);
        else skill_Refusals++;
        return can;
    }

    /// <summary>The same, for as long as each picture says so.</summary>
    public void Strike(Vector2 aim) => (skill_Aim, _strikes) = (aim, true);

    /// <summary>Before each logic frame. What is sent in one acts in the next.</summary>
    public void SamplePress()
    {
        if (!_strikes && _patience == 0) return;
        _strikes = false;
        if (IsDue())
        {
            _patience = 0;
            Tap();
        }
        else if (_patience > 0 && --_patience == 0) skill_Refusals++;
    }

    private bool IsDue()
    {
        // What was sent last may still be on its way.
        if (joystick_KeyDown || !IsRunning || !GameMain.s_gameLogic.HasPreOver() || GameLogic.s_logicFrame - _lastUse < RoleSkill.s_skillCommmonCD) return false;
        return skill_FramesLeft == 0 ? skill_Enable && skill_CanUse : skill_FramesLeft == 1 && skill_NeedsOnlyTime;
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
