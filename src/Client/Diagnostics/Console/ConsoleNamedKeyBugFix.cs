using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>Gives names to controls from the first one on, so that the focus finds the one that it looks for.</summary>
public sealed class ConsoleNamedKeyBugFix : Behaviour
{
    private string? _name;

    protected override void OnGui()
    {
        Gui.NameNextControl(_name ??= Owner.GetHashCode().ToString(CultureInfo.InvariantCulture));
        Gui.TextField(default, "");
    }
}
