using System;

namespace QVEngine;

/// <summary>A script can't be compiled, or it uses a .NET class incorrectly, for example with a member that doesn't exist.</summary>
public sealed class LuaException(string message) : Exception(message);
