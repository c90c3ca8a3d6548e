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
    }
}
