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

    /// <param name="wide">At its full size at once; else it grows from nothing.</param>
    public void Open(bool wide) => SetSize(wide ? FullSize : 0);

    /// <param name="dt">The seconds that it grows; below 0 it shrinks.</param>
    public void Resize(float dt)
    {
        if (GoView.Exists()) SetSize(Math.Clamp(GoView.Transform.LocalScale.X + FullSize * dt / AnimTime, 0, FullSize));
    }

    private void SetSize(float size)
    {
        if (GoView.Exists()) GoView.Transform.LocalScale = new Vector3(size, size, 1);
    }

    public void GetFog() => pts_fog = GoView.Exists() ? GoView.Child(FogName)?.Get<ParticleSystem>() : null;

    /// <summary>Whenever a role goes in or comes out.</summary>
    public void PlayFog()
    {
        if (pts_fog.Exists()) pts_fog.Play();
    }
}
