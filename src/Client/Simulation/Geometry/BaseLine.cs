using Zorva.Engine;

namespace Game;

/// <summary>
/// The height curves of jumps, throws and other flights, with time and height from 0 to 1. The HighBili fields contain the time at which
/// a flight reaches its top, in percent of its duration. Loaded from the template that the scene config specifies as linePrefabPath.
/// </summary>
public sealed class BaseLine : Component
{
#pragma warning disable RS0030 // Curves are safe in the simulation: they give bit-identical results on every machine.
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
