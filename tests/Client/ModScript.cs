using System;
using System.IO;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A modder's script. Until this object is disposed, it replaces one of the files named Mods.lua in the test game.</summary>
internal sealed class ModScript : IDisposable
{
    private readonly string _file, _original;

    /// <param name="name">The path of the script, without ".lua".</param>
    public ModScript(string name, string text)
    {
        _file = $"{Folders.ApplicationData}/Zorva/LuaScript/{name}.lua";
        _original = File.ReadAllText(_file);
        File.WriteAllText(_file, text);
    }

    public void Dispose() => File.WriteAllText(_file, _original);
}
