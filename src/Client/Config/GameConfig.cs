using Zorva.Engine;

namespace Game;

/// <summary>The configuration that battles read.</summary>
public sealed partial class GameConfig : Behaviour
{
    public readonly ConfigManager config;

    // What the scripts say of a battle before it begins. Skills add their bullets and summons.
    public readonly CommonConfig commonConfig = new();
    public readonly RoleConfig roleConfig = new();
    public readonly AIConfig aiConfig = new();
    public readonly NeutralConfig neutralConfig = new();
    public readonly SummonConfig summonConfig = new();
    public readonly SceneConfig sceneConfig = new();

    // The tables, filled once at start-up.
    public readonly GameModeMetaManager modeMetas = new();
    public readonly BaseDataManager<MatchMeta> matchMetas = new();
    public readonly KVMetaManager kvMetas = new();
    public readonly BaseDataManager<GenerateRuleMeta> generateRuleMetas = new();
    public readonly GfxPrefabMetaManager gfxPrefabMetas = new();
    public readonly SkinMetaManager skinMetas = new();
    public readonly BaseDataManager<RoleMeta> roleMetas = new();
    public readonly BaseDataManager<AIMeta> aiMetas = new();
    public readonly BaseDataManager<SummonMeta> summonMetas = new();
    public readonly BaseDataManager<HoleMeta> holeMetas = new();
    public readonly BaseDataManager<DynamicMeta> dynamicMetas = new();
    public readonly BaseDataManager<BulletViewMeta> bulletViewMetas = new();
    public readonly BaseDataManager<SkillOpMeta> skillOpMetas = new();
    public readonly BaseDataManager<SkillOpTexMeta> skillOpTexMetas = new();
    public readonly BaseDataManager<SkillGlobalMeta> skillGlobalMetas = new();
    public readonly BaseDataManager<SkillPassiveMeta> skillPassiveMetas = new();
    public readonly BaseDataManager<SkillMeta> skillMetas = new();
    public readonly BaseDataManager<SkillToolMeta> skillToolMetas = new();

    public GameConfig() => config = new(this);
}
