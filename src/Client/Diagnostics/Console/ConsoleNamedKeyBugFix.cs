using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>Names a dummy control in each frame. Without it, setting the focus by name wouldn't find the console's input line.</summary>
public sealed class ConsoleNamedKeyBugFix : Behaviour
{
    private string? _name;

    protected override void OnGui()
    {
        Gui.NameNextControl(_name ??= Owner.GetHashCode().ToString(CultureInfo.InvariantCulture));
        Gui.TextField(default, "");
    }
}
