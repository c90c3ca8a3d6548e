using System;
using System.Collections.Generic;
using System.IO;

namespace Zorva.Engine;

/// <summary>
/// The decoder for each file extension. A decoder can run on any thread, and returns a function that creates the asset on the main
/// thread. Files with unknown extensions become text assets.
/// </summary>
internal static class AssetKinds
{
    // Case-insensitive, as some programs save sounds as "Horn.WAV".
    private static readonly Dictionary<string, Func<AssetFile, Func<EngineObject>>> s_decoders = new(StringComparer.OrdinalIgnoreCase)
    {
        [".prefab"] = TemplateReader.Decode,
        [".scene"] = TemplateReader.Decode,
        [".atlas"] = AtlasReader.Decode,
        [PictureReader.Suffix] = PictureReader.Decode,
        [".mat"] = MaterialReader.Decode,
        [".clip"] = ClipReader.Decode,
        [".controller"] = ControllerReader.Decode,
        [".colours"] = ColourTable.Decode,
        [".asset"] = DataReader.Decode,
        [".shader"] = file => () => new Shader(file.Path, file.Text),
        [".sound"] = SoundReader.Decode,
        [".ogg"] = file => () => new AudioClip(".ogg", file.Bytes),
        [".wav"] = WaveFile.Decode,
        [".mp3"] = file => () => new AudioClip(".mp3", file.Bytes),
        [".png"] = file => () => Texture.FromPng(file.Bytes) ?? throw new ContentException(file.Path, 0, "not a PNG file"),
    };

    public static Func<EngineObject> Decode(AssetFile file) =>
        s_decoders.TryGetValue(Path.GetExtension(file.Path), out Func<AssetFile, Func<EngineObject>>? decode)
            ? decode(file)
            : () => new TextAsset(file.Bytes);
}
