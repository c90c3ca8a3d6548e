using Zorva.Engine;

namespace Game;

/// <summary>Opens and closes the console with the backquote key.</summary>
public sealed class ConsoleToggler : Behaviour
{
    public ConsoleOpenAction? ConsoleOpenAction;
    public ConsoleCloseAction? ConsoleCloseAction;

    /// <summary>
    /// Whether the console was open at the end of the last frame. <see cref="ToggleConsole"/> uses this instead of the current state,
    /// because the same key press may already have closed the console.
    /// </summary>
    [NotStored] public bool consoleEnabled;

    protected override void OnUpdate()
    {
        if (Controls.WentDown(Key.BackQuote)) ToggleConsole();
    }

    protected override void OnLateUpdate() => consoleEnabled = ConsoleOpenAction!.ConsoleGui!.Active;

    protected override void OnDestroy() => ConsoleCommandsRepository.Instance.Clear();

    public void ToggleConsole()
    {
        bool wasEnabled = consoleEnabled;
        consoleEnabled = !wasEnabled;
        if (wasEnabled) ConsoleCloseAction!.Activate();
        else ConsoleOpenAction!.Activate();
    }
}
