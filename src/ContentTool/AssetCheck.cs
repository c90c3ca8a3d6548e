using System;
using System.Collections.Generic;
using System.IO;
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
            EngineObject? asset = Resources.Source.Load(path);
            switch (asset)
            {
                // A file of no kind, or with a mistake that is told already.
                case null or TextAsset: continue;
                case SceneObject template: TemplateCheck.Run(template, parse(path)); break;
                case Shader shader: ShaderCheck.Run(shader); break;
                case AnimationClip clip when players.Contains(clip): CheckClip(parse(path), [.. players[clip]]); break;
                case Texture { Width: var width, Height: var height } when Math.Max(width, height) > Texture.MaxPixels:
                    Warn(path, $"has {width} x {height} pixels, and some graphics cards show black what has more than {Texture.MaxPixels} each way: make it smaller");
                    break;
            }
            if (FirstNamedAs(path, asset.GetType()) is var first && first != path) Warn(path, $"is hidden by {first}, which has the same name: rename one of them");
        }
    }

    /// <summary>The file that is found where this one is meant: names leave out the last suffix, and the folder of what players bring along.</summary>
    private static string FirstNamedAs(string path, Type kind)
    {
        string folder = path.StartsWith(ContentBuild.BuiltIn, StringComparison.Ordinal) ? ContentBuild.BuiltIn : ContentBuild.Root;
        return Resources.Find(Path.ChangeExtension(path, null)[folder.Length..]).First(found => Resources.Source.Load(found)?.GetType() == kind);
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

    private static void Warn(string path, string problem) => EngineLog.Write(LogKind.Warning, $"{path}: {problem}");
}
