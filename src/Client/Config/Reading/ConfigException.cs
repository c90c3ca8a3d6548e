using System;

namespace Game;

/// <summary>Thrown if a config table is missing or contains an invalid value. The message starts with the location of the error.</summary>
public sealed class ConfigException(string place, string problem) : Exception($"{place}: {problem}");
