namespace Game;

/// <summary>Two teams carry stars home.</summary>
public partial class StarMode : BaseMode
{
    public new StarModeMeta meta => (StarModeMeta)base.meta;

    /// <summary>Collects a star that lies in reach of a skill.</summary>
    /// <param name="coord">From where the range counts.</param>
    public void CheckOneSkillStarCollision(Role role, Star star, Fix range, FixVec3 coord) { }
}
