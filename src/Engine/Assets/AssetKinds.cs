using System;
using System.Collections.Generic;
using System.IO;

namespace Zorva.Engine;

/// <summary>
/// What a file becomes, by its suffix. Decoding runs on any thread; the function that it returns makes the asset, on
/// the main thread. Files without a kind of their own are texts.
/// </summary>
internal static class AssetKinds
{
    private static readonly Dictionary<string, Func<AssetFile, Func<EngineObject>>> s_decoders = [];

    public static Func<EngineObject> Decode(AssetFile file) =>
        s_decoders.TryGetValue(Path.GetExtension(file.Path), out Func<AssetFile, Func<EngineObject>>? decode)
            ? decode(file)
            : () => new TextAsset(file.Bytes);
}
