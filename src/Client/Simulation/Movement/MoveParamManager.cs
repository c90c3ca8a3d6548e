namespace Game;

/// <summary>The orders that all forced movements share. Take one, fill it and hand it on at once.</summary>
public static class MoveParamManager
{
    private static readonly CurveMoveParam s_curve = new();

    public static CurveMoveParam GetCurveMoveParam()
    {
        s_curve.Clear();
        return s_curve;
    }
}
