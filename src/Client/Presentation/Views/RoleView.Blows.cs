using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// What only the eye knows of a blow: the player's role winds up while the frame that begins it is still on its way, and whoever
// is hit gives way for a moment.
public partial class RoleView
{
    /// <summary>Seconds of a skill's animation that show before it begins; the first logic frame goes on from there.</summary>
    private const float Ahead = 1 / 15f;

    /// <summary>After so many seconds it won't come any more.</summary>
    private const float LongestWindUp = 0.4f;

    private const float RecoilTime = 0.2f, RecoilLength = 0.3f;

    private (string? Name, float Passed) _windUp;
    private Vector3 _recoil;
    private float _recoilLeft;

    /// <param name="heading">Of the role in the arena, or less than 0 for where it looks.</param>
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
        // Something else has happened to it.
        if (animator?.animator?.State()?.Name != name) _windUp = default;
        else if (_windUp.Passed <= LongestWindUp) animator.animator.ReplaySeconds(0, MathF.Min(_windUp.Passed, Ahead));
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
