using Zorva.Engine;

namespace Game;

/// <summary>An obstacle, a terrain area, or a hole.</summary>
public class CollideConfig : BaseConfig
{
    /// <summary>The type of terrain, if this is a terrain area.</summary>
    public AreaTerrainType terrainAreaType;

    public bool canCross;

    /// <summary>True if roles can climb the obstacle and stand on it.</summary>
    public bool canClimb;

    public int heightClimb;

    /// <summary>Number of hits that destroy the obstacle, or 0 if it is indestructible.</summary>
    public int ruinTimes;

    // Scene objects shown while the obstacle is damaged (Hurt) and after it is destroyed (Ruin).
    [NotStored] public SceneObject? goHurt;
    public string nameHurt = "";
    [NotStored] public SceneObject? goRuin;
    public string nameRuin = "";

    /// <summary>The minimum strength that an attack needs to damage the obstacle.</summary>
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

    /// <summary>False once the obstacle is destroyed and no longer blocks anything.</summary>
    public bool isWork = true;

    public int hurtTimes;
}
