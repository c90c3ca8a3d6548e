namespace Game;

/// <summary>Constants of the simulation, mostly for movement and terrain.</summary>
public static class LogicConst
{
    public const int g_catchTime = 20;
    public const int g_fixTableSize = 2000;
    public const int g_ruleGridX = 1000;

    /// <summary>The integers from 0 to 1999, as <see cref="Fix"/> values.</summary>
    public static readonly Fix[] g_fixTable = WholeNumbers();

    /// <summary>The distance by which an object rises or sinks in each logic frame until it reaches its target height.</summary>
    public static readonly Fix g_rawY = Fix.Ratio(5, 100);

    public static readonly Fix g_holeRaw = Fix.Ratio(1, 10);
    public static readonly Fix g_holeHeight = Fix.Ratio(50, 100);
    public static readonly Fix g_holeBiliY = Fix.Ratio(160, 100);
    public static readonly Fix g_holeAtomHeight = 0;
    public static readonly Fix g_maxRoleRadius = 1;
    public static readonly Fix g_radiusRaw = 10;
    public static readonly Fix g_jumpTop = Fix.Ratio(5, 10);
    public static readonly Fix g_jumpRaw = Fix.Ratio(3, 10);
    public static readonly Fix g_flopBili = Fix.Ratio(-4, 10);
    public static readonly Fix g_flyHeight = Fix.Ratio(25, 10);
    public static readonly Fix g_waterArroundDis = 1;

    /// <summary>
    /// A role that dashes into the side of a box stops if its direction is at most this many degrees off the perpendicular. Otherwise, it
    /// slides along the side.
    /// </summary>
    public static readonly int g_angleLimit = 30;

    public static Fix GetFix(int value) => value;

    private static Fix[] WholeNumbers()
    {
        var table = new Fix[g_fixTableSize];
        for (int i = 0; i < table.Length; i++) table[i] = i;
        return table;
    }
}
