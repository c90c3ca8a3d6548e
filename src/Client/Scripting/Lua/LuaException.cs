using System;

namespace QVEngine;

/// <summary>
/// Thrown if a script can't be compiled, or if it misuses a .NET class, for example by passing arguments that no overload accepts.
/// </summary>
public sealed class LuaException(string message) : Exception(message);
