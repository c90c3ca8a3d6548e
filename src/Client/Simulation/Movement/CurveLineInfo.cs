using System.Collections.Generic;

namespace Game;

/// <summary>Describes one flight through the air, such as a jump. Each moving object reuses a single instance for all its flights.</summary>
public sealed class CurveLineInfo
{
    public CurveLineType lineType;

    /// <summary>
    /// The terrain type at the landing position. Only set for flights with <see cref="CurveMoveParam.isCaculateAimCoord"/>.
    /// </summary>
    public AreaTerrainType aimTerrainType;

    public FixVec3 srcPos;
    public FixVec3 aimPos;

    /// <summary>The flight's duration in logic frames.</summary>
    public int duration;
    public Fix speed;

    /// <summary>The height of the flight's highest point, measured from its start. Only used if <see cref="isTop"/> is set.</summary>
    public Fix top;
    public bool isTop;
    /// <summary>Number of logic frames for which the object pauses at the highest point.</summary>
    public int topDuration;

    /// <summary>Whether to simulate the flight's first step immediately, without waiting for the object's next update.</summary>
    public bool isSimulateImmediately;

    // Flags that only affect how the flight looks: the object's rotation, its animations and its visual effects.
    public bool isIgnoreResetRotation;
    public bool isHorizon;
    public bool hasFrame;
    public bool isJump;
    public bool isHitJump;
    public bool isHitBack;
    public bool isFacedown;
    public bool isDown;
    public bool isHoleDown;
    public bool isBounce;
    public bool isFog;

    /// <summary>Called one after another at the end of the flight.</summary>
    public readonly List<AfterAction> callback = [];

    private readonly List<AfterAction> _running = [];

    public void AddCallback(AfterAction? _callback)
    {
        if (_callback != null) callback.Add(_callback);
    }

    public void ClearCallback() => callback.Clear();

    /// <summary>Runs the callbacks. Copies the list first, because a callback may start the next flight, which refills the list.</summary>
    public void ExeCallback()
    {
        int first = _running.Count;
        _running.AddRange(callback);
        int end = _running.Count;
        for (int i = first; i < end; i++) _running[i]();
        _running.RemoveRange(first, end - first);
    }
}
