using Zorva.Engine;

namespace Game;

/// <summary>An obstacle, an area of ground, or a hole.</summary>
public class CollideConfig : BaseConfig
{
    /// <summary>The kind of an area of ground.</summary>
    public AreaTerrainType terrainAreaType;

    public bool canCross;

    /// <summary>Roles can stand on it.</summary>
    public bool canClimb;

    public int heightClimb;

    /// <summary>The hits that ruin it; 0 means it can't be ruined.</summary>
    public int ruinTimes;

    // Shown after the first hit, and once it is ruined.
    [NotStored] public SceneObject? goHurt;
    public string nameHurt = "";
    [NotStored] public SceneObject? goRuin;
    public string nameRuin = "";

    /// <summary>The least strength that hurts it.</summary>
    public int firmness;

    public CollideConfig() => MakeDefault();

    public void MakeDefault()
    {
        terrainAreaType = AreaTerrainType.Empty;
        canCross = true;
        canClimb = false;
        heightClimb = 100;
    }

    public override void SearchGO()
    {
        base.SearchGO();
        Search(nameHurt, ref goHurt);
        Search(nameRuin, ref goRuin);
    }
}

public sealed class CollideConfig_Fix(CollideConfig cc) : BaseConfig_Fix(cc)
{
    public readonly CollideConfig cc = cc;
    public readonly Fix f_heightClimb = Fix.Ratio(cc.heightClimb, Fix.IR);

    /// <summary>False once it is ruined: then it is in nobody's way.</summary>
    public bool isWork = true;

    public int hurtTimes;
}
