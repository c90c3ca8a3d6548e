using System;

namespace Game;

public enum DynamicAreaType
{
    /// <summary>Counts its frames from the start of the match.</summary>
    Original = 0,

    /// <summary>Counts its frames from the end of the opening ceremony.</summary>
    Dynamic = 1,
}

public enum LevelType
{
    Low = 0,
    High = 1,
}

/// <summary>An area where food, stars or creatures appear, on every so many squares of the dynamic grid.</summary>
public class DynamicConfig : BaseConfig
{
    public DynamicAreaType genType = DynamicAreaType.Dynamic;
    public int genFrame;
    public int ruleID;
    public int genID = 1;
    public int gridStartX;
    public int gridStartZ;
    public int gridNumX;
    public int gridNumZ;
    public int gridGap;
    public int genInterval;

    /// <summary>How often, or 0 for as long as the match lasts.</summary>
    public int genTimes;

    public LevelType levelType;
    public int genHeight;

    public DynamicConfig() => MakeDefault();

    public void MakeDefault()
    {
        ruleID = 0;
        gridStartX = 0;
        gridStartZ = 0;
        gridNumX = 10;
        gridNumZ = 10;
        gridGap = 1;
        genInterval = 100;
        genTimes = 1;
        levelType = LevelType.Low;
        genHeight = 20;
    }
}

public sealed class DynamicConfig_Fix(DynamicConfig dc) : BaseConfig_Fix(dc)
{
    public readonly DynamicConfig dc = dc;

    /// <summary>The squares from one point to the next: at least 1, or the area would have no end.</summary>
    public readonly int gridGap = Math.Max(dc.gridGap, 1);
}
