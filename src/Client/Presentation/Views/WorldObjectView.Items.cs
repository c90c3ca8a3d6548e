using System.Numerics;
using Zorva.Engine;

namespace Game;

// The pictures of things that wait in pools.
public partial class WorldObjectView
{
    /// <summary>Becomes the view of a new item, which stays hidden until it is used.</summary>
    /// <param name="number">Among all that were made.</param>
    /// <param name="hasShadow">Undecided leaves it to the picture's file.</param>
    public void Show(WorldObject item, ItemCategory category, int number, bool? hasShadow)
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
        if (hasShadow is not { } shadow || GoView.Get<MeshRenderer>() is not { } mesh) return;
        mesh.CastsShadow = mesh.ReceivesShadow = shadow;
        mesh.UsesLightProbes = mesh.UsesReflectionProbes = false;
    }
}
