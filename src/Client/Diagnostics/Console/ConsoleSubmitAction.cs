namespace Game;

/// <summary>Runs the command entered in the console. Adds the command and its output to the console's log.</summary>
public sealed class ConsoleSubmitAction : ConsoleAction
{
    public ConsoleGUI? consoleGUI;

    private readonly ConsoleCommandsRepository consoleCommandsRepository = ConsoleCommandsRepository.Instance;
    private readonly ConsoleLog consoleLog = ConsoleLog.Instance;

    public override void Activate()
    {
        string input = consoleGUI!.input;
        // Keep empty arguments, so that a command can restore the original line by joining its arguments with spaces.
        string[] words = input.Split(' ');
        consoleLog.Log("> " + input);
        consoleLog.Log(consoleCommandsRepository.HasCommand(words[0])
            ? consoleCommandsRepository.ExecuteCommand(words[0], words[1..])
            : $"Command {words[0]} not found");
    }
}
