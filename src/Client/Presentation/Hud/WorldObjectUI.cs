using Zorva.Engine;

namespace Game;

/// <summary>Base class for status displays above objects.</summary>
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

    /// <summary>Creates a copy of a template as a child of the root. Returns null if there is no template.</summary>
    protected static SceneObject? Hang(string? template, SceneObject? root, string name)
    {
        // Scripts may leave the template's name empty to disable the display.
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
