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

    /// <param name="wide">Whether to start at full size. Otherwise, the hole grows.</param>
    public void Open(bool wide) => SetSize(wide ? FullSize : 0);

    /// <summary>Makes the hole a little larger or smaller. Called repeatedly to animate it.</summary>
    /// <param name="dt">The elapsed time in seconds. If it is negative, the hole shrinks.</param>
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
