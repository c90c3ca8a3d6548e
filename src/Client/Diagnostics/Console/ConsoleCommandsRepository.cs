using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Implements a console command. Returns the text to print.</summary>
public delegate string? ConsoleCommandCallback(string[] args);

/// <summary>Stores the console's commands by name. All commands are registered by scripts.</summary>
public sealed class ConsoleCommandsRepository
{
    private readonly Dictionary<string, ConsoleCommandCallback> repository = [];

    public static ConsoleCommandsRepository Instance => field ??= new();

    public void RegisterCommand(string command, ConsoleCommandCallback callback) => repository[command] = callback;

    /// <summary>Removes all commands. Call it when the scripts that registered them are shut down.</summary>
    public void Clear() => repository.Clear();

    public bool HasCommand(string command) => repository.ContainsKey(command);

    /// <summary>Runs a command and returns its output. If it throws an exception, returns the error message.</summary>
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
