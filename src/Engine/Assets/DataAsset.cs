namespace Zorva.Engine;

/// <summary>
/// Typed data from an ".asset" file, which contains the name of the derived class and the values of its public fields.
/// </summary>
public abstract class DataAsset : Asset;
