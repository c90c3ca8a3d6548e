using Zorva.Engine;

namespace Game;

/// <summary>
/// The shapes of flights: height over time, each from 0 to 1, and when the top is reached, in percent of the time. A map
/// names the template that carries them.
/// </summary>
public sealed class BaseLine : Component
{
#pragma warning disable RS0030 // A curve gives the same bits on every machine.
    private static readonly Curve s_hump = new(new(0, 0), new(0.5f, 1), new(1, 0));
#pragma warning restore RS0030

    public Curve paraCurveFactor = s_hump;
    public Curve flopCurveFactor = s_hump;
    public Curve bloomCurveFactor = s_hump;
    public Curve caveCurveFactor = s_hump;
    public int paraHighBili = 50;
    public int flopHighBili;
    public int bloomHighBili = 50;
    public int caveHighBili = 50;
}
