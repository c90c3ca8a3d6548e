namespace Game;

/// <summary>Plays the effects of a role.</summary>
public class RoleGfx
{
    public virtual void Destroy() { }
    public virtual void PlayGfx(string name) { }
    public virtual void StopGfx(string name) { }
    public virtual void PlayTopStarGfx(string name) { }
    public virtual void StopTopStarGfx(string name) { }
    public virtual void EnterWater() { }
    public virtual void ExitWater() { }
    public virtual void StopCurAnim() { }
}
