using System;
using System.Collections.Generic;
using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in assets that can be read what would only be missed while somebody plays.</summary>
/// <param name="paths">Of all files that hold one.</param>
internal sealed class AssetCheck(IReadOnlyCollection<string> paths, Func<string, ContentLine> parse)
{
    public void Run()
    {
        ILookup<AnimationClip, Animator> players = (
            from template in paths.Select(Resources.Source.Load).OfType<SceneObject>()
            from animator in template.Below<Animator>(includeInactive: true)
            from clip in animator.Controller?.Clips ?? []
            select (animator, clip)).ToLookup(pair => pair.clip, pair => pair.animator);
        foreach (string path in paths)
        {
            switch (Resources.Source.Load(path))
            {
                case SceneObject template: TemplateCheck.Run(template, parse(path)); break;
                case Shader shader: ShaderCheck.Run(shader); break;
                case AnimationClip clip when players.Contains(clip): CheckClip(parse(path), [.. players[clip]]); break;
            }
        }
    }

    /// <summary>Templates share clips and may lack a part, but one that none of them has is a slip.</summary>
    private static void CheckClip(ContentLine clip, List<Animator> players)
    {
        foreach (ContentLine node in clip.Below.Where(line => line.Key == "node" && !players.Exists(animator => animator.FindNode(line.Value) != null)))
        {
            IEnumerable<string> parts = players.SelectMany(animator => animator.Owner.Below<Transform>(includeInactive: true)).Select(part => part.Owner.Name);
            node.Warn($"nothing that plays this clip has a part named \"{node.Value}\"{NearestName.Offer(node.Value, parts)}");
        }
    }
}
