namespace Zorva.Engine;

/// <summary>
/// Typed data from an ".asset" file: the file names the class, and its public fields take the file's values.
/// </summary>
public abstract class DataAsset : Asset;
