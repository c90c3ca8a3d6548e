using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about renderers and sprites that would be invisible, for example because they have no mesh.</summary>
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
            string fault = sprite.Atlas is { } atlas ? $"the atlas has no sprite \"{sprite.SpriteName}\"{NearestName.Offer(sprite.SpriteName, atlas.Names)}" : "is invisible without an Atlas";
            file.LineOf(sprite)?.Find(nameof(Sprite.SpriteName))?.Warn(fault);
        }
    }

    private static string? FaultOf(Renderer part) => part switch
    {
        MeshRenderer { Mesh: null } or SkinnedMeshRenderer { Mesh: null } => "is invisible without a Mesh",
        // A particle system doesn't need particles of its own if there are other renderers below it, such as particle systems that it
        // starts.
        ParticleSystem { Burst: <= 0, Rate: <= 0 } when part.Owner.Below<Renderer>(includeInactive: true).All(other => other == part) => "emits no particles without Burst or Rate",
        _ => null,
    };
}
