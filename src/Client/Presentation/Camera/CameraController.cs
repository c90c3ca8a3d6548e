using Zorva.Engine;

namespace Game;

/// <summary>Moves the camera of a battle.</summary>
public partial class CameraController : Behaviour
{
    /// <summary>After each logic frame.</summary>
    public void Simulate(int frame) { }

    /// <summary>Where it looks, as seen from the place of the role that it follows.</summary>
    public virtual void SetFollowTargetOffset(float x, float y, float z) { }
}
