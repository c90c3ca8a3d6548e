using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

public class HoleView : WorldObjectView
{
    private const string FogName = "EF_CH_fog03_Hole";
    private const float AnimTime = 0.5f;

    private ParticleSystem? pts_fog;

    private float FullSize => model.meta.scale;

    /// <param name="wide">True if the hole appears at full size, false if it starts at size 0 and then grows.</param>
    public void Open(bool wide) => SetSize(wide ? FullSize : 0);

    /// <summary>Makes the hole grow or shrink by one step of its animation.</summary>
    /// <param name="dt">The duration of the step in seconds. If it is negative, the hole shrinks.</param>
    public void Resize(float dt)
    {
        if (GoView.Exists()) SetSize(Math.Clamp(GoView.Transform.LocalScale.X + FullSize * dt / AnimTime, 0, FullSize));
    }

    private void SetSize(float size)
    {
        if (GoView.Exists()) GoView.Transform.LocalScale = new Vector3(size, size, 1);
    }

    public void GetFog() => pts_fog = GoView.Exists() ? GoView.Child(FogName)?.Get<ParticleSystem>() : null;

    /// <summary>Plays the dust effect when a role enters or leaves the hole.</summary>
    public void PlayFog()
    {
        if (pts_fog.Exists()) pts_fog.Play();
    }
}
