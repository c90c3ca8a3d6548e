using System.Numerics;
using Zorva.Engine;

namespace Game;

// The pictures of things that wait in pools.
public partial class WorldObjectView
{
    /// <summary>Becomes the view of a new item, which stays hidden until it is used.</summary>
    /// <param name="number">Among all that were made.</param>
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

    /// <summary>Lets its picture cast and receive shadows, or neither.</summary>
    public void EnableShadow(bool value)
    {
        if (!GoView.Exists() || GoView.Get<MeshRenderer>() is not { } mesh) return;
        mesh.CastsShadow = mesh.ReceivesShadow = value;
        mesh.UsesLightProbes = mesh.UsesReflectionProbes = false;
    }
}
