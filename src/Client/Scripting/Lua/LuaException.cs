using System;

namespace QVEngine;

/// <summary>A script that can't be loaded, or one that uses a class of the client in a way that it doesn't offer.</summary>
public sealed class LuaException(string message) : Exception(message);
