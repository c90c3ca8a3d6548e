#pragma warning disable RS0030 // For the eye.

namespace Game;

/// <summary>Moves the camera of a battle.</summary>
public partial class CameraController
{
    /// <summary>Where it looks, as seen from the place of the role that it follows.</summary>
    public virtual void SetFollowTargetOffset(float x, float y, float z) { }
}
