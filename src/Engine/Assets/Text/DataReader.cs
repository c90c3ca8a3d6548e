using System;

namespace Zorva.Engine;

/// <summary>Reads ".asset" files: a line with the name of a class, and below it the values of the fields.</summary>
internal static class DataReader
{
    public static Func<EngineObject> Decode(AssetFile file)
    {
        if (file.Parse().Below is not [ContentLine line]) throw new ContentException(file.Path, 1, "a data file must contain one line with a class name, and its fields below that");
        return () =>
        {
            Type type = ContentTypes.Find(line.Key, typeof(DataAsset)) ?? throw line.Error($"unknown data class \"{line.Key}\"{ContentTypes.Offer(line.Key, typeof(DataAsset))}");
            DataAsset asset = (DataAsset)Activator.CreateInstance(type)!;
            new FieldReader(file).Fill(asset, line);
            return asset;
        };
    }
}
