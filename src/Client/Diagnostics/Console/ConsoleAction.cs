using Zorva.Engine;

namespace Game;

/// <summary>
/// Something that the console can do, such as open its window. The console's prefab defines which component triggers which action.
/// </summary>
public abstract class ConsoleAction : Component
{
    public abstract void Activate();
}

public sealed class ConsoleOpenAction : ConsoleAction
{
    /// <summary>The console window, which this action shows.</summary>
    public SceneObject? ConsoleGui;

    public override void Activate() => ConsoleGui!.Active = true;
}

public sealed class ConsoleCloseAction : ConsoleAction
{
    /// <summary>The console window, which this action hides.</summary>
    public SceneObject? ConsoleGui;

    public override void Activate() => ConsoleGui!.Active = false;
}
