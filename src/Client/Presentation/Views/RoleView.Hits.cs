using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Two purely visual details of attacks: the player's role starts its attack animation before the server has confirmed the action, and a
// role that is hit recoils.
public partial class RoleView
{
    /// <summary>
    /// How far a skill's animation can play before the server has confirmed the skill, in seconds. The animation then pauses until the
    /// confirmation arrives.
    /// </summary>
    private const float Ahead = 1 / 15f;

    /// <summary>Seconds after which a skill's animation is cancelled if the server hasn't confirmed the skill.</summary>
    private const float MaxWindUp = 0.4f;

    private const float RecoilTime = 0.2f, RecoilLength = 0.3f;

    private (string? Name, float Passed) _windUp;
    private Vector3 _recoil;
    private float _recoilLeft;

    /// <summary>Starts a skill's animation before the server has confirmed the skill.</summary>
    /// <param name="heading">The role's new heading in degrees, or a negative number to keep its direction.</param>
    public void WindUp(string animation, int heading)
    {
        if (heading >= 0) rotation = Rotations.Look(Headed(heading * MathUtil.s_Deg2Rad));
        animator?.PlayAnimByName(animation, 0);
        _windUp = (animation, 0);
    }

    private static Vector3 Headed(float angle) => new(MathF.Cos(angle), 0, MathF.Sin(angle));

    private void RenderWindUp(float dt)
    {
        if (_windUp.Name is not { } name) return;
        _windUp.Passed += dt;
        // Stop controlling the skill's animation if another animation has replaced it.
        if (animator?.animator?.State()?.Name != name) _windUp = default;
        else if (_windUp.Passed <= MaxWindUp) animator.animator.ReplaySeconds(0, MathF.Min(_windUp.Passed, Ahead));
        else
        {
            _windUp = default;
            animator.PlayRoleCommonAnim(RoleAnimCommonType.Idle);
        }
    }

    private void Recoil(Role attacker)
    {
        _recoil = Vectors.Normalise((model.coord - attacker.model.coord).toVector3y0()) * RecoilLength;
        _recoilLeft = RecoilTime;
    }

    private void RenderRecoil(float dt)
    {
        if (_recoilLeft <= 0 || !GoView.Exists()) return;
        float share = _recoilLeft / RecoilTime;
        GoView.Transform.LocalPosition = _recoil * (share * share);
        _recoilLeft -= dt;
        if (_recoilLeft <= 0) GoView.Transform.LocalPosition = Vector3.Zero;
    }
}
