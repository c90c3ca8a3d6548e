namespace Game;

public enum DiveCoordType
{
    /// <summary>The dive ends at the x coordinate <see cref="DiveConfig.coordValue"/>.</summary>
    Horizontal = 0,

    /// <summary>The dive ends at the z coordinate <see cref="DiveConfig.coordValue"/>.</summary>
    Vertical = 1,
}

/// <summary>An area from which a role can dive into the water.</summary>
public class DiveConfig : BaseConfig
{
    public DiveCoordType diveCoordType;
    public int coordValue;

    public void MakeDefault()
    {
        diveCoordType = DiveCoordType.Horizontal;
        coordValue = 0;
    }
}

public sealed class DiveConfig_Fix(DiveConfig dc) : BaseConfig_Fix(dc)
{
    public readonly DiveConfig dc = dc;
    public readonly Fix f_coordValue = Fix.Ratio(dc.coordValue, Fix.IR);
}
