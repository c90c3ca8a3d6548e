namespace QVEngine;

/// <summary>Runs the game's scripts.</summary>
public sealed class LuaScriptMgr : BaseManager;
