using System;

namespace Game;

/// <summary>A config table contains an invalid value. The message starts with its location.</summary>
public sealed class ConfigException(string place, string problem) : Exception($"{place}: {problem}");
