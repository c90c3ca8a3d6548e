using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Draws an empty, invisible text field. This has no purpose in the current engine, but the console's prefab contains this component.
/// </summary>
public sealed class ConsoleNamedKeyBugFix : Behaviour
{
    private string? _name;

    protected override void OnGui()
    {
        Gui.NameNextControl(_name ??= Owner.GetHashCode().ToString(CultureInfo.InvariantCulture));
        Gui.TextField(default, "");
    }
}
