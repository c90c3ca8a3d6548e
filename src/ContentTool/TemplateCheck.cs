using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in a template what never shows.</summary>
internal static class TemplateCheck
{
    public static void Run(SceneObject template, ContentLine file)
    {
        foreach (Renderer part in template.Below<Renderer>(includeInactive: true))
        {
            if (FaultOf(part) is { } fault) file.LineOf(part)?.Warn(fault);
        }
        foreach (Sprite sprite in template.Below<Sprite>(includeInactive: true).Where(sprite => sprite is { SpriteName: not "", Entry: null }))
        {
            string fault = sprite.Atlas is { } atlas ? $"the atlas has no picture \"{sprite.SpriteName}\"{NearestName.Offer(sprite.SpriteName, atlas.Names)}" : "shows nothing without an Atlas";
            file.LineOf(sprite)?.Find(nameof(Sprite.SpriteName))?.Warn(fault);
        }
    }

    private static string? FaultOf(Renderer part) => part switch
    {
        MeshRenderer { Mesh: null } or SkinnedMeshRenderer { Mesh: null } => "shows nothing without a Mesh",
        // One may only start what is below it.
        ParticleSystem { Burst: <= 0, Rate: <= 0 } when part.Owner.Below<Renderer>(includeInactive: true).All(other => other == part) => "gives no particle without Burst or Rate",
        _ => null,
    };
}
