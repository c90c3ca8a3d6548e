using Zorva.Engine;

namespace Game;

public static class GfxUtil
{
    /// <summary>Makes all particles below an object, and its own, larger and as much faster.</summary>
    public static void AttachStartSize(Transform node, float scale)
    {
        foreach (Transform child in node.Children) AttachStartSize(child, scale);
        if (node.Owner.Get<ParticleSystem>() is not { } particles) return;
        particles.StartSpeed *= scale;
        particles.StartSize *= scale;
    }
}
