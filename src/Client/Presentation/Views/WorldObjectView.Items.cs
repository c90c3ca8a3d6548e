using System.Numerics;
using Zorva.Engine;

namespace Game;

// Methods for the views of pooled items.
public partial class WorldObjectView
{
    /// <summary>Creates the scene objects for a new item in the pool. They stay hidden until the item is placed on the map.</summary>
    /// <param name="number">The item's number within its pool, for the object's name.</param>
    public void Represent(WorldObject item, ItemCategory category, int number)
    {
        (owner, model) = (item, item.model);
        item.view = item.model.view = this;
        GoHolder = new SceneObject(item.name, category.goParent) { Active = false };
        GoHolder.Transform.LocalScale = new Vector3(category.meta.scale);
        if (!category.asset.Exists()) return;
        GoView = category.asset.Copy(GoHolder);
        GoView.Name = $"View_{number}";
        GoView.Transform.LocalPosition = Vector3.Zero;
        GoView.Transform.LocalScale = Vector3.One;
    }

    /// <summary>Sets whether the item casts and receives shadows.</summary>
    public void EnableShadow(bool value)
    {
        if (!GoView.Exists() || GoView.Get<MeshRenderer>() is not { } mesh) return;
        mesh.CastsShadow = mesh.ReceivesShadow = value;
        mesh.UsesLightProbes = mesh.UsesReflectionProbes = false;
    }
}
