namespace Game;

/// <summary>Base class for the visual effects of an object in the battle.</summary>
public abstract class WorldObjectGfx(WorldObjectView view)
{
    public WorldObjectView view = view;
    public WorldObjectModel model => view.model;

    public virtual void Destroy() { }
    public virtual void Init() { }
    public virtual void Render(float dt) { }
    public virtual void EnterWater() { }
    public virtual void ExitWater() { }
    public virtual void StartStayWater() { }
    public virtual void StartWalkWater() { }
}
