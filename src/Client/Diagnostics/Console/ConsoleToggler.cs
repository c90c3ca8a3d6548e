using Zorva.Engine;

namespace Game;

/// <summary>Opens and closes the console with the backquote key.</summary>
public sealed class ConsoleToggler : Behaviour
{
    public ConsoleOpenAction? ConsoleOpenAction;
    public ConsoleCloseAction? ConsoleCloseAction;

    /// <summary>
    /// Whether the console was open at the end of the last frame. The window's current state can't be used to toggle it: the window may
    /// already have closed itself because of the same key press, and would be opened again.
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
