namespace Zorva.Engine;

/// <summary>
/// The sun: a directional light along its object's forward axis, with ambient light from the sky and the ground.
/// </summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.Parse("FFDBA8");
    public Color Sky { get; set; } = Color.Parse("8F94B8");
    public Color Ground { get; set; } = Color.Parse("6B5C57");
    public float Strength { get; set; } = 0.78f;
    public float AmbientStrength { get; set; } = 0.85f;
    public bool CastsShadows { get; set; } = true;

    /// <summary>The darkness of shadows: the fraction of the sunlight that they block, from 0 to 1.</summary>
    public float ShadowStrength { get; set; } = 0.5f;

    protected internal override void OnEnable() => World.Current.Visible.Lights.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.Lights.Remove(this);
}
