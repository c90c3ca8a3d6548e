using System;

namespace Game;

/// <summary>The program's command-line options, for scripts.</summary>
public static class StartOptions
{
    /// <summary>The player's name, or empty if not given.</summary>
    public static string playerName = "";

    /// <summary>The relay's address, optionally with a port: "HOST:PORT".</summary>
    public static string server = "127.0.0.1";

    /// <summary>The relay's password, if it has one.</summary>
    public static string password = "";

    /// <summary>If set, the game joins the relay's room right away. "tcp" or "udp" forces that protocol for the battle, "any" doesn't.</summary>
    public static string join = "";

    /// <summary>Whether the game runs without a window. It then exits after one battle.</summary>
    public static bool isHeadless;

    /// <summary>If above 0, a script plays with random touch input, and this is the seed.</summary>
    public static int wander;

    /// <summary>Printed when the program exits.</summary>
    public static string lastLine = "";

    /// <summary>Creates an unguessable id.</summary>
    public static string NewId() => Guid.NewGuid().ToString("N");
}
