using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Makes the role grow when it appears, and shrink before it vanishes.
public partial class RoleView
{
    /// <summary>The duration of both changes, in logic frames.</summary>
    private const int GrowthFrames = 3;

    /// <summary>The smallest scale. It isn't 0, because other calculations divide by the role's scale.</summary>
    private const float Smallest = 0.01f;

    private float _growth = 1;

    private void RenderGrowth(float dt)
    {
        float change = dt / (GrowthFrames * GameServer.s_fSecondDelay);
        float growth = Math.Clamp(_growth + (model.FramesLeft <= GrowthFrames ? -change : change), Smallest, 1);
        if (growth != _growth) SetGrowth(growth);
    }

    private void SetGrowth(float growth)
    {
        _growth = growth;
        if (GoHolder.Exists()) GoHolder.Transform.LocalScale = new Vector3(ScaleReal * growth);
    }
}
