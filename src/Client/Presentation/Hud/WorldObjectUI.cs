using Zorva.Engine;

namespace Game;

/// <summary>What hovers over an object of the battle.</summary>
public abstract class WorldObjectUI
{
    public SceneObject? goUI;

    public virtual void Destroy()
    {
        goUI?.Destroy();
        goUI = null;
    }

    public virtual void SetActive(bool active)
    {
        if (goUI.Exists()) goUI.Active = active;
    }

    public abstract void Simulate();
    public abstract void Render(float dt);
}
