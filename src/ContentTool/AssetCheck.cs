using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about assets that load without errors, but wouldn't work as intended in the game.</summary>
/// <param name="paths">The paths of all asset files.</param>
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
                // Null means that the file has errors, which were already reported. Text files need no check.
                case null or TextAsset: continue;
                case SceneObject template: TemplateCheck.Run(template, parse(path)); break;
                case Shader shader: ShaderCheck.Run(shader); break;
                case AudioClip { Suffix: ".wav" } sound: SoundCheck.Run(path, sound, parse); break;
                case AnimationClip clip when players.Contains(clip): CheckClip(parse(path), [.. players[clip]]); break;
                case Texture { Width: var width, Height: var height } when Math.Max(width, height) > Texture.MaxPixels:
                    Warn(path, $"is {width} x {height} pixels, but some graphics cards show textures above {Texture.MaxPixels} x {Texture.MaxPixels} as black: make it smaller");
                    break;
            }
            if (FirstNamedAs(path, asset.GetType()) is var first && first != path) Warn(path, $"is hidden by {first}, which has the same name: rename one of them");
        }
    }

    /// <summary>
    /// Returns the file that the game actually loads for the given file's asset name. Asset names omit the extension and, for built-in
    /// files, the folder "Resources", so several files can share one. The game then loads the first one of the requested type.
    /// </summary>
    private static string FirstNamedAs(string path, Type kind)
    {
        string folder = path.StartsWith(ContentBuild.BuiltIn, StringComparison.Ordinal) ? ContentBuild.BuiltIn : ContentBuild.Root;
        return Resources.Find(Path.ChangeExtension(path, null)[folder.Length..]).First(found => Resources.Source.Load(found)?.GetType() == kind);
    }

    /// <summary>
    /// Warns if a clip animates an object that is missing from every template that uses the clip. It is fine if only some of them lack an
    /// object, because templates can share clips.
    /// </summary>
    private static void CheckClip(ContentLine clip, List<Animator> players)
    {
        foreach (ContentLine node in clip.Below.Where(line => line.Key == "node" && !players.Exists(animator => animator.FindNode(line.Value) != null)))
        {
            IEnumerable<string> parts = players.SelectMany(animator => animator.Owner.Below<Transform>(includeInactive: true)).Select(part => part.Owner.Name);
            node.Warn($"no template that plays this clip has an object \"{node.Value}\"{NearestName.Offer(node.Value, parts)}");
        }
    }

    private static void Warn(string path, string problem) => EngineLog.Write(LogKind.Warning, $"{path}: {problem}");
}
