using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>
/// The base class of all simulated objects: roles, bullets, food, stars, tools and holes. The model contains the simulated state. The view
/// displays this state, and may be null.
/// </summary>
public abstract partial class WorldObject : BaseData
{
    public static readonly string s_tagNeutral = GameTag.GetTagName(TagType.Neutral);
    public static readonly string s_tagSelf = GameTag.GetTagName(TagType.Self);
    public static readonly string s_tagFriend = GameTag.GetTagName(TagType.Friend);
    public static readonly string s_tagEnemy = GameTag.GetTagName(TagType.Enemy);

    // The creator must set the model right after constructing the object.
    public WorldObjectModel model = null!;
    public WorldObjectView? view;
    public WorldObjectType Type;

    /// <summary>The object's tags. May contain duplicates.</summary>
    public readonly List<string> Tags = [];

    /// <summary>The tags that only exist until <see cref="RemoveTemporaryTag"/> removes them.</summary>
    private readonly HashSet<string> _temporaryTags = [];

    public virtual void Destroy()
    {
        model.Destroy();
        view.Try(static view => view.Destroy());
    }

    /// <param name="parent">The parent for the view's scene objects. Only used by roles.</param>
    public virtual void Init(Zorva.Engine.SceneObject? parent)
    {
        model.Init();
        view.Try(static view => view.Init());
        initComponents();
    }

    public virtual void initComponents() { }

    public void BeforeSimulate()
    {
        model.BeforeSimulate();
        foreach (BaseComponent component in _walk.Backward(Components)) component.BeforeSimulate();
        view.Try(static view => view.BeforeSimulate());
    }

    public virtual void Simulate()
    {
        model.Simulate();
        foreach (BaseComponent component in _walk.Backward(Components)) component.Simulate();
        view.Try(static view => view.Simulate());
    }

    public override int GetHash() => model.coord.GetHashCodeXZ() ^ model.velocity.GetHashCodeXZ();

    /// <summary>
    /// Appends the values from which the object's hash is computed, as readable text. Used to find the cause of a desync.
    /// </summary>
    public virtual StringBuilder GetHashString(StringBuilder sb) => sb.Append(",pos=").Append(model.coord).Append(",v=").Append(model.velocity);

    public bool HasTag(TagType type) => Tags.Contains(GameTag.GetTagName(type));

    /// <summary>
    /// Returns whether the object has a tag. The tag "neutral" means that the object has no team. "self", "friend" and "enemy" describe its
    /// relation to the given role.
    /// </summary>
    public bool HasTag(string tag, Role? self)
    {
        if (tag == s_tagNeutral) return model.TeamID == -1;
        if (self == null) return Tags.Contains(tag);
        if (tag == s_tagSelf) return model.TeamID == self.model.TeamID && id == self.id;
        if (tag == s_tagFriend) return model.TeamID == self.model.TeamID && id != self.id;
        if (tag == s_tagEnemy) return model.TeamID != self.model.TeamID;
        return Tags.Contains(tag);
    }

    public void AddTag(TagType type) => AddTag(GameTag.GetTagName(type));
    public void AddTag(string tag) => Tags.Add(tag);
    public void RemoveTag(TagType type) => RemoveTag(GameTag.GetTagName(type));
    public void RemoveTag(string tag) => Tags.Remove(tag);

    /// <summary>Adds tags, without creating duplicates.</summary>
    public void AddTags(List<string> tags)
    {
        foreach (string tag in tags)
        {
            if (!Tags.Contains(tag)) Tags.Add(tag);
        }
    }

    public void RemoveTags(List<string> tags)
    {
        foreach (string tag in tags) RemoveTag(tag);
    }

    /// <summary>Adds a temporary tag. Does nothing if the object already has the tag.</summary>
    internal void AddTemporaryTag(string tag)
    {
        if (Tags.Contains(tag)) return;
        Tags.Add(tag);
        _temporaryTags.Add(tag);
    }

    /// <summary>Removes a temporary tag. Does nothing if the object has the tag permanently.</summary>
    internal void RemoveTemporaryTag(string tag)
    {
        if (_temporaryTags.Remove(tag)) Tags.Remove(tag);
    }
}
