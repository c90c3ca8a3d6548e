namespace Zorva.Engine;

/// <summary>One file of a bundle while an asset is made of it.</summary>
internal sealed record AssetFile(string Path, byte[] Bytes, Bundle Bundle);
