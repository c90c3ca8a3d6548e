namespace Game;

/// <summary>
/// The parameter objects that all forced movements of a battle share. Fill one and start the movement immediately: the next
/// caller clears and reuses it.
/// </summary>
public static class MoveParamManager
{
    public static MoveParam[] s_moveParams => Battle.Current.moveParams.Current.all;

    public static ShiftMoveParam GetShiftMoveParam() => (ShiftMoveParam)Cleared(MoveEffectType.Shift);
    public static CurveMoveParam GetCurveMoveParam() => (CurveMoveParam)Cleared(MoveEffectType.Curve);

    /// <summary>Returns the shared parameter object for flights, with the given values set and all others cleared.</summary>
    public static CurveMoveParam GetCurveMoveParam(CurveLineType lineType, FixVec3 srcCoord, FixVec3 endCoord, int duration, AfterAction? callback)
    {
        CurveMoveParam param = GetCurveMoveParam();
        param.lineType = lineType;
        param.srcCoord = srcCoord;
        param.endCoord = endCoord;
        param.Duration = duration;
        param.callback = callback;
        return param;
    }

    private static MoveParam Cleared(MoveEffectType type)
    {
        MoveParam param = s_moveParams[(int)type];
        param.Clear();
        return param;
    }
}

public sealed partial class Battle
{
    internal readonly Nesting<MoveParams> moveParams = new();
}

/// <summary>One parameter object for each <see cref="MoveEffectType"/>, indexed by the type's value.</summary>
internal sealed class MoveParams
{
    public readonly MoveParam[] all = [new ShiftMoveParam(), new CurveMoveParam()];
}
