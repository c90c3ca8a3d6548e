using Zorva.Engine;

namespace Game;

/// <summary>Plays the effects of a role.</summary>
public class RoleGfx
{
    public virtual void Destroy() { }
    public virtual void PlayGfx(string name) { }
    public virtual void StopGfx(string name) { }

    /// <summary>Nothing for an effect that it doesn't have.</summary>
    public virtual ParticleSystem? GetGfxPts(string name) => null;
    public virtual void PlayTopStarGfx(string name) { }
    public virtual void StopTopStarGfx(string name) { }
    public virtual void EnterWater() { }
    public virtual void ExitWater() { }
    public virtual void StopCurAnim() { }
}
