using Zorva.Engine;

namespace Game;

/// <summary>The game's configuration: the settings of the current battle, the config tables and the loaded map.</summary>
public sealed partial class GameConfig : Behaviour
{
    public readonly ConfigManager config;

    // Settings of the current battle. Scripts set them before it starts. The lists of bullets and summoned creatures are filled in later,
    // from the skills of the battle's roles.
    public CommonConfig commonConfig = new();
    public RoleConfig roleConfig = new();
    public AIConfig aiConfig = new();
    public NeutralConfig neutralConfig = new();
    public SummonConfig summonConfig = new();
    public SceneConfig sceneConfig = new();

    // Records of the config tables, loaded once at startup.
    public GameModeMetaManager modeMetas = new();
    public MatchMetaManager matchMetas = new();
    public KVMetaManager kvMetas = new();
    public BaseDataManager<GenerateRuleMeta> generateRuleMetas = new();
    public GfxPrefabMetaManager gfxPrefabMetas = new();
    public SkinMetaManager skinMetas = new();
    public RoleMetaManager roleMetas = new();
    public BaseDataManager<AIMeta> aiMetas = new();
    public BaseDataManager<SummonMeta> summonMetas = new();
    public BaseDataManager<HoleMeta> holeMetas = new();
    public BaseDataManager<DynamicMeta> dynamicMetas = new();
    public BaseDataManager<BulletViewMeta> bulletViewMetas = new();
    public BaseDataManager<SkillOpMeta> skillOpMetas = new();
    public BaseDataManager<SkillOpTexMeta> skillOpTexMetas = new();
    public BaseDataManager<SkillGlobalMeta> skillGlobalMetas = new();
    public BaseDataManager<SkillPassiveMeta> skillPassiveMetas = new();
    public BaseDataManager<SkillMeta> skillMetas = new();
    public BaseDataManager<SkillToolMeta> skillToolMetas = new();

    public GameConfig() => config = new(this);
}
