using System;

namespace QVEngine;

/// <summary>Thrown if a script can't be compiled, or if it uses a .NET class incorrectly, for example a member that doesn't exist.</summary>
public sealed class LuaException(string message) : Exception(message);
