using Zorva.Engine;

namespace Game;

/// <summary>What the console does when something asks for it. Templates say who asks whom.</summary>
public abstract class ConsoleAction : Component
{
    public abstract void Activate();
}

public sealed class ConsoleOpenAction : ConsoleAction
{
    /// <summary>The object of the window.</summary>
    public SceneObject? ConsoleGui;

    public override void Activate() => ConsoleGui!.Active = true;
}

public sealed class ConsoleCloseAction : ConsoleAction
{
    /// <inheritdoc cref="ConsoleOpenAction.ConsoleGui"/>
    public SceneObject? ConsoleGui;

    public override void Activate() => ConsoleGui!.Active = false;
}
