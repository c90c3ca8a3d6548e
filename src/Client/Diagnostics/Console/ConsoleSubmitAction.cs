namespace Game;

/// <summary>Runs the line that was typed, and shows it with its reply.</summary>
public sealed class ConsoleSubmitAction : ConsoleAction
{
    public ConsoleGUI? consoleGUI;

    private readonly ConsoleCommandsRepository consoleCommandsRepository = ConsoleCommandsRepository.Instance;
    private readonly ConsoleLog consoleLog = ConsoleLog.Instance;

    public override void Activate()
    {
        string input = consoleGUI!.input;
        // Two spaces give an empty word: a command that joins its words has the line as it was typed.
        string[] words = input.Split(' ');
        consoleLog.Log("> " + input);
        consoleLog.Log(consoleCommandsRepository.HasCommand(words[0])
            ? consoleCommandsRepository.ExecuteCommand(words[0], words[1..])
            : $"Command {words[0]} not found");
    }
}
