using System.Diagnostics.CodeAnalysis;

namespace QVEngine;

/// <summary>
/// The language, screen size and content version that a file or asset is meant for. Assigning null to a property has no effect.
/// </summary>
public class ReversionControl
{
    [AllowNull]
    public Language Language { get; set => field = value ?? field; } = Language.Invariant;

    [AllowNull]
    public QvResolution Resolution { get; set => field = value ?? field; } = QvResolution.Autofit;

    [AllowNull]
    public Version Version { get; set => field = value ?? field; } = Version.Empty;

    public override string ToString() => $"{Language}\t{Resolution}\t{Version}";
}
