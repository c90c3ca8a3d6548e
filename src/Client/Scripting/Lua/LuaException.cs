using System;

namespace QVEngine;

/// <summary>
/// Thrown if a script can't be compiled, or if it misuses a .NET class, for example by accessing a member that doesn't exist.
/// </summary>
public sealed class LuaException(string message) : Exception(message);
