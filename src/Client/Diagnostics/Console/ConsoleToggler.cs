using Zorva.Engine;

namespace Game;

/// <summary>Shows and hides the console with the back-quote key.</summary>
public sealed class ConsoleToggler : Behaviour
{
    public ConsoleOpenAction? ConsoleOpenAction;
    public ConsoleCloseAction? ConsoleCloseAction;

    /// <summary>Whether the window showed when the last frame ended: it closes itself too, and with the same key.</summary>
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
