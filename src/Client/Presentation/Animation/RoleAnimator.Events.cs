using Zorva.Engine;

namespace Game;

// Plays the animations and visual effects for events such as a role's death and respawn.
public partial class RoleAnimator
{
    public void PlayGfx_Run() => PlayCommon(RoleGfxCommonType.Run);

    public void StopGfx_Run()
    {
        view.gfx?.StopGfx(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Run));
        if (view.gfx?.GetCommonExGfx(RoleGfxCommonType.Run) is { bHas: true } own) view.gfx.StopGfx(own.gfxName);
    }

    /// <summary>Plays an effect that all roles have, and the role's own additional effect of the same type, if there is one.</summary>
    private void PlayCommon(RoleGfxCommonType type)
    {
        view.gfx?.PlayGfx(GameGfx.GetGfxRoleCommonName(type));
        if (view.gfx?.GetCommonExGfx(type) is { bHas: true } own) view.gfx.PlayGfx(own.gfxName);
    }

    public void StartFly()
    {
        if (!Change(RoleAnimIntegerAnimationType.Fly)) return;
        StopGfx_Run();
        string fly = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Fly);
        view.gfx?.SetGfxActive(fly, true);
        view.gfx?.SetGfxPos(fly, new(0, 0, -5));
    }

    public void Landing() => view.gfx?.SetGfxActive(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Fly), false);

    public void EndFly() => Idle();

    /// <param name="reason">Not used. The animation only depends on whether the role is in water.</param>
    public void Die(HurtType reason)
    {
        bool drowns = model.HasState(StateType.Water);
        PlayRoleCommonAnim(drowns ? RoleAnimCommonType.Swim_Death_01 : RoleAnimCommonType.Death_01);
        view.gfx?.PlayDieStun(drowns ? HurtType.Drowning : HurtType.None, true);
    }

    public void Kill() { }

    /// <summary>
    /// Hides the effect above the dead role's head, and plays the animation for getting up. Drowned roles don't get up: the simulation
    /// makes them jump to the shore.
    /// </summary>
    public void Revive()
    {
        // The role may have died in the frame in which it landed. The trigger for landing would then replace the animation for getting up.
        ResetAllRoleAnimTrigger();
        bool swims = model.HasState(StateType.Water);
        if (!swims) PlayRoleCommonAnim(RoleAnimCommonType.Death_03);
        view.gfx?.PlayDieStun(swims ? HurtType.Drowning : HurtType.None, false);
    }

    public void PlayTopStarAnim(TopStarAnimCommonType type)
    {
        if (!m_TopStarAnim.Exists()) return;
        m_TopStarAnim.Enabled = true;
        m_TopStarAnim.Play(s_animTopStarCommonIDs[(int)type], 0, 0);
    }

    /// <summary>Resets an animation of the star above the role's head to its first frame, and stops it there.</summary>
    public void StopTopStarAnim(TopStarAnimCommonType type)
    {
        if (!m_TopStarAnim.Exists()) return;
        m_TopStarAnim.Enabled = false;
        m_TopStarAnim.Play(s_animTopStarCommonIDs[(int)type], 0, 0);
        m_TopStarAnim.Advance(0);
    }

    /// <summary>Plays the effects for delivering a star.</summary>
    public void PlayGfx_CommitStar()
    {
        PlayCommon(RoleGfxCommonType.StarBuff);
        if (model.GetVictoryState()?.body is { } home)
        {
            if (home.ps.Exists()) home.ps.Play();
            if (home.animator.Exists()) home.animator.Play(GameGfx.s_gfxVictoryCommit, 0, 0);
        }
        model.EndStar(TopStarEndType.None);
        view.ResetGotopStar();
    }
}
