using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Animates glowing rings or stripes that move across an aiming indicator. Their speed, spacing and width are in world units, so that they
/// look the same on indicators of any size.
/// </summary>
public abstract class SkillOpPainter : Behaviour
{
    /// <summary>The number of rings or stripes on an aiming indicator.</summary>
    public const int len = 3;

    /// <summary>The object that shows the aiming indicator. Its scale is used to convert world units to texture coordinates.</summary>
    public SceneObject? standard;

    /// <summary>The animation delay of each ring or stripe, given as the distance in world units by which it lags behind.</summary>
    public float[] delays = new float[len];
    public float width = 0.5f;
    public float speed = 1;

    /// <summary>Maps the animation progress of a ring or stripe to its position on the shape. Both range from 0 to 1.</summary>
    public Curve curve = new(new CurveKey(0, 0), new CurveKey(1, 1));

    /// <summary>Whether the animated stripes move along the shape's length (y) instead of its width (x).</summary>
    public bool turnToY = true;
    public Vector2 circleCenter = new(0.5f, 0.5f);
    public Vector2 circleScale = Vector2.One;
    public Color color = Color.White;

    protected readonly float[] counters = new float[len];
    protected Material? material;
    protected float scale = 1;
    protected readonly int[] ids_Offset = new int[len];
    protected int id_Width, id_Mask, id_Color;

    protected override void OnStart() => Init();

    protected override void OnEnable()
    {
        if (material == null) Init();
        Array.Clear(counters);
    }

    public virtual void Init() { }

    protected bool initMaterial()
    {
        material = Owner.Get<MeshRenderer>()?.Material;
        if (material != null) return true;
        Enabled = false;
        GameUtil.LogError("SkillOpPainter.initMaterial: Can not find material !", GameUtil.CHANNEL_COMMON, true);
        return false;
    }

    public void SetMask(Texture texture)
    {
        if (material == null) Init();
        material?.SetTexture(id_Mask, texture);
    }

    /// <summary>Looks up the ids of the shader properties.</summary>
    /// <param name="kind">The prefix of the properties' names: "_Ring" or "_Stripe".</param>
    protected void FindProperties(string kind)
    {
        for (int i = 0; i < len; i++) ids_Offset[i] = Shader.PropertyId($"{kind}Offset{i + 1}");
        id_Width = Shader.PropertyId(kind + "Width");
        id_Color = Shader.PropertyId(kind + "Color");
        id_Mask = Shader.PropertyId("_AlphaMask");
    }

    protected override void OnUpdate()
    {
        if (!standard.Exists() || material == null) return;
        material.SetColor(id_Color, color);
        Paint(material, standard.Transform.LocalScale);
        for (int i = 0; i < len; i++)
        {
            counters[i] += Time.Delta * speed / scale;
            float passed = counters[i] - delays[i] / scale;
            material.SetFloat(ids_Offset[i], passed > 0 ? curve.At(passed - MathF.Truncate(passed)) : -1);
        }
        material.SetFloat(id_Width, width / scale);
    }

    /// <summary>Sets the shader properties that are specific to rings or stripes, and updates <see cref="scale"/>.</summary>
    protected abstract void Paint(Material material, Vector3 size);
}

/// <summary>Animates rings that expand from a point.</summary>
public class SkillOpRing : SkillOpPainter
{
    private static readonly int id_Center = Shader.PropertyId("_CircleCenter"), id_Scale = Shader.PropertyId("_CircleScale");

    public override void Init()
    {
        if (initMaterial()) FindProperties("_Ring");
    }

    protected override void Paint(Material material, Vector3 size)
    {
        material.SetVector(id_Center, new Vector4(circleCenter, 0, 0));
        material.SetVector(id_Scale, new Vector4(circleScale, 0, 0));
        scale = MathF.Abs(size.X);
    }
}

/// <summary>Animates stripes that move from one edge of the shape to the other.</summary>
public class SkillOpStripe : SkillOpPainter
{
    private static readonly int id_TurnToY = Shader.PropertyId("_TurnToY");

    public override void Init()
    {
        if (initMaterial()) FindProperties("_Stripe");
    }

    protected override void Paint(Material material, Vector3 size)
    {
        material.SetInt(id_TurnToY, turnToY ? 1 : 0);
        scale = MathF.Abs(turnToY ? size.Y : size.X);
    }
}
