using System;

namespace Game;

public enum DynamicAreaType
{
    /// <summary>Spawn times count from the start of the match.</summary>
    Original = 0,

    /// <summary>Spawn times count from the end of the opening ceremony.</summary>
    Dynamic = 1,
}

public enum LevelType
{
    Low = 0,
    High = 1,
}

/// <summary>An area in which food, stars or creatures spawn, spaced evenly on the spawn grid.</summary>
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

    /// <summary>Number of spawns, or 0 for unlimited.</summary>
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

    /// <summary>Grid cells between two spawn points. At least 1, since a step of 0 would loop forever.</summary>
    public readonly int gridGap = Math.Max(dc.gridGap, 1);
}
