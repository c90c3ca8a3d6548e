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

    public void SetActive(bool active)
    {
        if (goUI.Exists()) goUI.Active = active;
    }

    public abstract void Simulate();
    public abstract void Render(float dt);

    /// <summary>A copy of a template, placed below its root as the template is.</summary>
    protected static SceneObject? Hang(string? template, SceneObject? root, string name)
    {
        // Scripts that name none want none.
        if (string.IsNullOrEmpty(template) || GameUtil.InstantiateFromAssetName(template) is not { } made) return null;
        if (root.Exists()) made.Transform.SetParent(root.Transform, Keep.Local);
        made.Name = name;
        return made;
    }

    protected void FaceCamera()
    {
        if (Camera.Main is { } camera) goUI!.Transform.Rotation = Rotations.Look(camera.Transform.Forward, camera.Transform.Up);
    }
}
