namespace Game;

/// <summary>A star that lies in the arena or flies to whoever takes it.</summary>
public partial class Star : WorldObject
{
    public readonly CatchComponent componentCatch = new();
    public readonly DynamicDropComponent componentStarDrop = new();
    public StarPool.StarCategory? category;

    public Star() => Type = WorldObjectType.Star;

    public new StarModel model { get => (StarModel)base.model; set => base.model = value; }

    public void Remove() { }
}
