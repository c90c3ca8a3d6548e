/*
 * Gives a star its typed info, model and view, and hands it to GameScene.s_gameStar when Remove
 * takes it out of battle.
 */
using System.Text;

namespace Game;

public sealed class Star() : Item(WorldObjectType.Star, TagType.Star, new StarInfo())
{
    public readonly DynamicBornComponent componentStarBorn = new(ComponentType.StarBorn);
    public readonly DynamicDropComponent componentStarDrop = new(ComponentType.StarDrop);

    public new StarInfo info => (StarInfo)base.info;
    /// <summary>
    /// The cast relies on StarPool.New, which assigns a StarModel to each star it creates.
    /// </summary>
    public new StarModel model { get => (StarModel)base.model; set => base.model = value; }
    public new StarView? view { get => (StarView?)base.view; set => base.view = value; }

    protected override void Leave() => GameScene.s_gameStar.DestroyStar(this);

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("s=").Append(id));
}
