using System.Collections.Generic;

namespace Game;

// Effects that are played together with an animation. Most of them start with a delay.
public partial class RoleGfx
{
    private readonly List<(int ID, float Left, RoleGfxState State)> _pending = [];

    /// <summary>The id of the effect that was scheduled last.</summary>
    public int playCurID;

    /// <summary>The id of the scheduled effect above a drowned role, or -1 if there is none.</summary>
    public int playDieID = -1;

    public string? curAnimName;

    public void PlayOnAnim(string animName)
    {
        foreach (RoleGfxState state in mapGfxStates.Values)
        {
            if (state.rgp.gfxAnimName != animName) continue;
            PlayLater(state);
            curAnimName = animName;
        }
    }

    /// <summary>
    /// Stops the running effects of an animation, and cancels the effect that was scheduled last. Other scheduled effects still start.
    /// </summary>
    public void StopAnim(string animName)
    {
        curAnimName = null;
        Cancel(playCurID);
        foreach (RoleGfxState state in mapGfxStates.Values)
        {
            if (state.rgp.gfxAnimName != animName) continue;
            if (state.pts != null) state.pts.Stop();
            state.Freeze();
        }
    }

    public void StopCurAnim()
    {
        if (!string.IsNullOrEmpty(curAnimName)) StopAnim(curAnimName);
    }

    /// <summary>
    /// Resumes the effects of an animation that started earlier, as if they had been playing since then. Used when a hidden role becomes
    /// visible during the animation.
    /// </summary>
    /// <param name="t">Seconds since the animation started.</param>
    public void ReplayOnAnim(string animName, float t)
    {
        foreach (RoleGfxState state in mapGfxStates.Values)
        {
            float past = t - state.rgp.gfxDelayTime;
            if (state.rgp.gfxAnimName != animName || past <= 0 || t >= state.rgp.gfxDelayTime + state.rgp.gfxDuration) continue;
            if (state.pts != null) state.pts.Owner.Active = true;
            if (state.anim == null) continue;
            state.anim.ReplaySeconds(0, past);
            state.anim.Speed = 1;
        }
    }

    /// <summary>Shows or hides the effect above a dead role's head. There is a different effect for drowned roles.</summary>
    public void PlayDieStun(HurtType reason, bool value)
    {
        if (reason != HurtType.Drowning)
        {
            SetGfxActive(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_01), value);
            return;
        }
        if (Find(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Swim_Death_01)) is not { } state) return;
        if (value)
        {
            playDieID = PlayLater(state);
            return;
        }
        if (state.pts != null) state.pts.Owner.Active = false;
        Cancel(playDieID);
        playDieID = -1;
    }

    private int PlayLater(RoleGfxState state)
    {
        _pending.Add((++playCurID, state.rgp.gfxDelayTime, state));
        return playCurID;
    }

    private void Cancel(int id)
    {
        for (int i = _pending.Count - 1; i >= 0; i--)
        {
            if (_pending[i].ID == id) _pending.RemoveAt(i);
        }
    }

    internal void PlayPending(float dt)
    {
        for (int i = 0; i < _pending.Count;)
        {
            (int id, float left, RoleGfxState state) = _pending[i];
            if (left > dt)
            {
                _pending[i++] = (id, left - dt, state);
                continue;
            }
            _pending.RemoveAt(i);
            state.Play();
        }
    }
}
