using System;

namespace Game;

/// <summary>Passes the command-line options to the scripts, and the scripts' final output back to the program.</summary>
public static class StartOptions
{
    /// <summary>The player's name, or empty if not given.</summary>
    public static string playerName = "";

    /// <summary>The relay's address, optionally with a port: "HOST:PORT".</summary>
    public static string server = "127.0.0.1";

    /// <summary>The relay's password, if it has one.</summary>
    public static string password = "";

    /// <summary>
    /// If not empty, the game joins the relay's room right after starting. The value is the protocol for the battle: "tcp", "udp", or
    /// "any" to let the game choose.
    /// </summary>
    public static string join = "";

    /// <summary>Whether the game runs without a window and exits after one battle.</summary>
    public static bool isHeadless;

    /// <summary>If above 0, a script plays the game with random touch input, using this value as the random seed.</summary>
    public static int wander;

    /// <summary>A line that the program prints when it exits, such as a battle's result. Set by scripts.</summary>
    public static string lastLine = "";

    /// <summary>Creates a random id that others can't guess.</summary>
    public static string NewId() => Guid.NewGuid().ToString("N");
}
