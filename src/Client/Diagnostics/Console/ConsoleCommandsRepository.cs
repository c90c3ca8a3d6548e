using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Takes the words behind the command, and gives the reply.</summary>
public delegate string? ConsoleCommandCallback(string[] args);

/// <summary>The commands that the console knows, by their first word. The client has none of its own: scripts bring them.</summary>
public sealed class ConsoleCommandsRepository
{
    private readonly Dictionary<string, ConsoleCommandCallback> repository = [];

    public static ConsoleCommandsRepository Instance => field ??= new();

    public void RegisterCommand(string command, ConsoleCommandCallback callback) => repository[command] = callback;

    /// <summary>The scripts behind the commands end with the program's run.</summary>
    public void Clear() => repository.Clear();

    public bool HasCommand(string command) => repository.ContainsKey(command);

    /// <summary>An error in a command is its reply.</summary>
    public string ExecuteCommand(string command, string[] args)
    {
        if (!repository.TryGetValue(command, out ConsoleCommandCallback? callback)) return "Command not found";
        try
        {
            return callback(args) ?? "";
        }
        catch (Exception e)
        {
            return e.Message;
        }
    }
}
