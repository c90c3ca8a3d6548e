using System;

namespace Game;

/// <summary>What the program was told at its start, for scripts.</summary>
public static class StartOptions
{
    /// <summary>Empty when nobody said it.</summary>
    public static string playerName = "";

    /// <summary>The fight server of battles with friends, perhaps with ":" and its port.</summary>
    public static string server = "127.0.0.1";

    /// <summary>The word that this server asks for, if it does.</summary>
    public static string password = "";

    /// <summary>Goes straight into the room. "tcp" and "udp" allow only that for the battle, "any" doesn't care.</summary>
    public static string join = "";

    /// <summary>There is no window: after its battle the program ends.</summary>
    public static bool isHeadless;

    /// <summary>Above 0 a script moves the fingers, with random numbers that begin here.</summary>
    public static int wander;

    /// <summary>What the program says last.</summary>
    public static string lastLine = "";

    /// <summary>A new text that nobody can guess.</summary>
    public static string NewId() => Guid.NewGuid().ToString("N");
}
