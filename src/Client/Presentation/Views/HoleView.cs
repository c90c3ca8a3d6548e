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

    /// <param name="wide">True if the hole appears at full size, false if it starts to grow from size 0.</param>
    public void Open(bool wide) => SetSize(wide ? FullSize : 0);

    /// <summary>Animates the growing or shrinking of the hole. Called repeatedly until the animation ends.</summary>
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
