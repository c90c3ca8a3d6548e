using System;

namespace Game;

/// <summary>The tables hold something that nothing can be made of. The message names the place.</summary>
public sealed class ConfigException(string place, string problem) : Exception($"{place}: {problem}");
