using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in a template what never shows.</summary>
internal static class TemplateCheck
{
    public static void Run(SceneObject template, ContentLine file)
    {
        foreach (ParticleSystem particles in template.Below<ParticleSystem>(includeInactive: true))
        {
            // One may only start what is below it.
            if (particles is { Burst: > 0 } or { Rate: > 0 } || particles.Owner.Below<Renderer>(includeInactive: true).Any(part => part != particles)) continue;
            file.LineOf(particles)?.Warn("gives no particle without Burst or Rate");
        }
        foreach (MeshRenderer part in template.Below<MeshRenderer>(includeInactive: true).Where(part => part.Mesh == null)) file.LineOf(part)?.Warn("shows nothing without a Mesh");
        foreach (Sprite sprite in template.Below<Sprite>(includeInactive: true).Where(sprite => sprite is { SpriteName: not "", Entry: null }))
        {
            string fault = sprite.Atlas is { } atlas ? $"the atlas has no picture \"{sprite.SpriteName}\"{NearestName.Offer(sprite.SpriteName, atlas.Names)}" : "shows nothing without an Atlas";
            file.LineOf(sprite)?.Find(nameof(Sprite.SpriteName))?.Warn(fault);
        }
    }
}
