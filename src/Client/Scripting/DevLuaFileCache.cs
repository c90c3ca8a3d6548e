namespace QVEngine;

/// <summary>Reads scripts from the project's folder.</summary>
public sealed class DevLuaFileCache(string diskPath, ResBundleIndices indices) : DevTextFileCache(diskPath, indices);
