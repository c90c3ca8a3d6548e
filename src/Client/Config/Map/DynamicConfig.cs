using System;

namespace Game;

public enum DynamicAreaType
{
    /// <summary>Objects first spawn <see cref="DynamicConfig.genFrame"/> logic frames after the battle and its opening ceremony start.</summary>
    Original = 0,

    /// <summary>Objects first spawn <see cref="DynamicConfig.genFrame"/> logic frames after the countdown, when roles can move.</summary>
    Dynamic = 1,
}

public enum LevelType
{
    Low = 0,
    High = 1,
}

/// <summary>An area with evenly spaced spawn points for food, stars or creatures.</summary>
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

    /// <summary>How many times objects spawn at the spawn points, or 0 for no limit.</summary>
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

    /// <summary>Distance between neighbouring spawn points, in grid cells. At least 1, because 0 would cause an infinite loop.</summary>
    public readonly int gridGap = Math.Max(dc.gridGap, 1);
}
