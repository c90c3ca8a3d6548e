using System.Diagnostics.CodeAnalysis;

namespace QVEngine;

/// <summary>What a file or asset is made for: a language, a screen and a content version. Setting null changes nothing.</summary>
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
