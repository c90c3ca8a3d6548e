namespace Game;

/// <summary>Where the battle takes place, and what can lie there.</summary>
public sealed class SceneConfig
{
    private const float OpHeight = 0.1f;

    /// <summary>Which variant of the scene's map.</summary>
    public int cfgIndex;

    /// <summary>Also the name of the object that holds the whole scene.</summary>
    public string sceneName = "";

    public string sceneMusicBgName = "";

    /// <summary>The template with the curves of all jumps.</summary>
    public string linePrefabPath = "";

    /// <summary>How high above the ground aiming is shown.</summary>
    public float skillOpHeight;

    public FoodConfig foodConfig = new();
    public ToolConfig toolConfig = new();
    public StarConfig starConfig = new();
    public HoleConfig holeConfig = new();
    public BulletConfig bulletConfig = new();
    public WaterConfig waterConfig = new();
    public GrassConfig_Lua grassConfig = new();

    /// <summary>Leaves the variant, the music and the bullets.</summary>
    public void Clear()
    {
        sceneName = linePrefabPath = "";
        skillOpHeight = OpHeight;
        foodConfig.Clear();
        toolConfig.Clear();
        starConfig.Clear();
        holeConfig.Clear();
        waterConfig.Clear();
        grassConfig.Clear();
    }
}
