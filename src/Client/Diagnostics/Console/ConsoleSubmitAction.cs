namespace Game;

/// <summary>Runs the entered command, and shows it with its output.</summary>
public sealed class ConsoleSubmitAction : ConsoleAction
{
    public ConsoleGUI? consoleGUI;

    private readonly ConsoleCommandsRepository consoleCommandsRepository = ConsoleCommandsRepository.Instance;
    private readonly ConsoleLog consoleLog = ConsoleLog.Instance;

    public override void Activate()
    {
        string input = consoleGUI!.input;
        // Don't drop empty arguments: a command can then restore the original line by joining them.
        string[] words = input.Split(' ');
        consoleLog.Log("> " + input);
        consoleLog.Log(consoleCommandsRepository.HasCommand(words[0])
            ? consoleCommandsRepository.ExecuteCommand(words[0], words[1..])
            : $"Command {words[0]} not found");
    }
}
