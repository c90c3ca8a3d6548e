using System.Collections.Generic;

namespace Game;

/// <summary>A flight through the air. The curve state fills it anew for each one.</summary>
public sealed class CurveLineInfo
{
    public CurveLineType lineType;

    /// <summary>What it lands on, when that was looked up.</summary>
    public AreaTerrainType aimTerrainType;

    public FixVec3 srcPos;
    public FixVec3 aimPos;

    /// <summary>In logic frames.</summary>
    public int duration;
    public Fix speed;

    /// <summary>How high it rises above its start, if <see cref="isTop"/>, and how long it stays there.</summary>
    public Fix top;
    public bool isTop;
    public int topDuration;

    /// <summary>The first step is made in the frame that starts it.</summary>
    public bool isSimulateImmediately;

    // How it looks.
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

    /// <summary>What is done at the end, in this order.</summary>
    public readonly List<AfterAction> callback = [];

    private readonly List<AfterAction> _running = [];

    public void AddCallback(AfterAction? _callback)
    {
        if (_callback != null) callback.Add(_callback);
    }

    public void ClearCallback() => callback.Clear();

    /// <summary>Does all that the list holds now: one of them may start the next flight, which fills the list anew.</summary>
    public void ExeCallback()
    {
        int first = _running.Count;
        _running.AddRange(callback);
        int end = _running.Count;
        for (int i = first; i < end; i++) _running[i]();
        _running.RemoveRange(first, end - first);
    }
}
