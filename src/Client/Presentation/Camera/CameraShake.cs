namespace Game;

/// <summary>Shakes the picture of a battle.</summary>
public partial class CameraShake
{
    /// <summary>How the strength changes while it lasts.</summary>
    public enum ShakeType { Constant, EaseIn, EaseOut, EaseInOut }

    public enum NoiseType { Sin, Perlin }
}
