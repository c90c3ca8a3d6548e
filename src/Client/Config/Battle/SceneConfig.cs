namespace Game;

/// <summary>The scene of the current battle and the types of objects that can appear in it.</summary>
public sealed class SceneConfig
{
    private const float OpHeight = 0.1f;

    /// <summary>The number of the map variant, which is part of the map file's name.</summary>
    public int cfgIndex;

    /// <summary>Name of the scene and of its root object.</summary>
    public string sceneName = "";

    public string sceneMusicBgName = "";

    /// <summary>Path of the prefab that contains the height curves of jumps.</summary>
    public string linePrefabPath = "";

    /// <summary>Height of the aiming indicators above the ground.</summary>
    public float skillOpHeight;

    public FoodConfig foodConfig = new();
    public ToolConfig toolConfig = new();
    public StarConfig starConfig = new();
    public HoleConfig holeConfig = new();
    public BulletConfig bulletConfig = new();
    public WaterConfig waterConfig = new();
    public GrassConfig_Lua grassConfig = new();

    /// <summary>Resets all settings except for the map variant, the music and the bullets.</summary>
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
