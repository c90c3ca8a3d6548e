using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Visual effects on the ground below a role. They stay on the ground while the role jumps.
public partial class RoleView
{
    /// <summary>Speed at which ground effects move up or down when the role jumps onto or off high ground, in units per second.</summary>
    private const float GroundSpeed = 15;

    private float _ground;

    private void RenderGround(float dt)
    {
        if (!GoHolder.Exists() || !GoGround.Exists()) return;
        Vector3 feet = GoHolder.Transform.LocalPosition;
        float most = GroundSpeed * dt;
        _ground = Flight == null ? feet.Y : _ground + Math.Clamp(MathF.Min(feet.Y, GroundBelow(feet)) - _ground, -most, most);
        GoGround.Transform.LocalPosition = new Vector3(0, (_ground - feet.Y) / GoHolder.Transform.LocalScale.Y, 0);
    }
}
