using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public enum SkillOpShowType { None = 1, Fan, SemiCircle, Circle, Line, Rect, Curve }

/// <summary>What the player controls when aiming a skill: nothing, a direction, or a position.</summary>
public enum SkillOpJoystickType { Fix, Dir, Free }

/// <summary>
/// Whether other players see a role's aiming indicator, and in which colour. Self: only the role's own player sees it. Friend: everybody
/// sees it in the colour for friends. Enemy: everybody sees it in the colour for enemies. Both: teammates see the colour for friends, and
/// opponents the one for enemies.
/// </summary>
public enum SkillOpVisibleType { Self, Friend, Enemy, Both }

public enum SkillOpMaterialType { Normal, Animation }

/// <summary>
/// How a player aims a skill. The radius, width and height are those of the aiming indicator on the ground, not of the area that the skill
/// hits.
/// </summary>
public sealed class OpMeta : IConfigRecord
{
    public SkillOpMeta? meta;
    public SkillOpShowType typeShow;
    public SkillOpJoystickType typeJoystick;
    public SkillOpVisibleType typeVisible;
    public int bg_num;
    public List<OpTexMeta> listOpTex = [];
    public float radius, width, height;
    public ExpressionNode? nodeRadius, nodeWidth, nodeHeight;
    public float curve_h;
    public int fix;
    public float rangeMin, rangeMax;
    public ExpressionNode? nodeRangeMin, nodeRangeMax;
    public float rangeOffset;
    /// <summary>
    /// The range of automatic aiming, which is used if the player only taps the button. If several targets are in range,
    /// <see cref="favorite"/> decides between them.
    /// </summary>
    public Fix lockingRange;
    public ActionFavoriteType favorite;
    public bool face, rotate, free, show, collide;

    public void Read(ConfigRow row)
    {
        int id = row.Int("id");
        meta = row.Config.skillOpMetas.Get(id);
        if (meta == null) row.Complain("ConfigManager._loadOp: Can not find SkillOpMeta from id: " + id, GameUtil.CHANNEL_SKILL, $"id: unknown aiming shape {id}");
        typeShow = (SkillOpShowType)id;
        typeJoystick = row.Kind<SkillOpJoystickType>("type");
        typeVisible = row.Kind<SkillOpVisibleType>("type_visible");
        bg_num = row.Int("bg_num");
        listOpTex = row.RecordsInOrder<OpTexMeta>("tex");
        radius = row.FloatHundredths("radius");
        nodeRadius = row.Formula("radius");
        width = row.FloatHundredths("width");
        nodeWidth = row.Formula("width");
        height = row.FloatHundredths("height");
        nodeHeight = row.Formula("height");
        curve_h = row.FloatHundredths("curve_h");
        fix = row.Int("fix");
        rangeMin = row.FloatHundredths("rangeMin");
        nodeRangeMin = row.Formula("rangeMin");
        rangeMax = row.FloatHundredths("rangeMax", 1);
        nodeRangeMax = row.Formula("rangeMax");
        rangeOffset = row.FloatHundredths("rangeOffset");
        lockingRange = row.Hundredths("lockingRange");
        favorite = row.Kind<ActionFavoriteType>("favorite");
        face = row.Bool("face", true);
        rotate = row.Bool("rotate", false);
        free = row.Bool("free", false);
        show = row.Bool("show", true);
        collide = row.Bool("collide", true);
    }
}

/// <summary>A texture of the aiming indicator, optionally animated.</summary>
public sealed class OpTexMeta : IConfigRecord
{
    public int texID;
    public SkillOpMaterialType typeMaterial;
    public int duration;
    public SkillOpAnimationType typeAnimation;
    public float anim_trip_width;
    public float anim_speed;
    public List<float>? anim_delays;
    public Color anim_color;
    public string? prefabAnimation;

    public void Read(ConfigRow row)
    {
        texID = row.Int("texID");
        typeMaterial = row.Kind<SkillOpMaterialType>("type_material");
        duration = row.Int("duration");
        typeAnimation = row.Kind<SkillOpAnimationType>("type_animation");
        anim_trip_width = row.Float("anim_trip_width", 0.5f);
        anim_speed = row.Float("anim_speed", 1);
        if (row.HasList("anim_delays")) anim_delays = row.Floats("anim_delays");
        anim_color = row.Colour("anim_color", Color.White);
        if (typeAnimation != SkillOpAnimationType.None) prefabAnimation = GamePath.GetRoleOpPrefabPath(typeAnimation);
    }
}
