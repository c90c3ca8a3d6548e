using System;

namespace Game;

public enum DynamicAreaType
{
    /// <summary>The spawn delay is counted from the start of the battle, even if there is a countdown.</summary>
    Original = 0,

    /// <summary>The spawn delay is counted from the end of the countdown, when roles can start to move.</summary>
    Dynamic = 1,
}

public enum LevelType
{
    Low = 0,
    High = 1,
}

/// <summary>An area with evenly spaced spawn points for one type of object, such as food, stars or neutral creatures.</summary>
public class DynamicConfig : BaseConfig
{
    public DynamicAreaType genType = DynamicAreaType.Dynamic;

    /// <summary>The spawn delay: the number of logic frames until objects spawn for the first time. See <see cref="genType"/>.</summary>
    public int genFrame;

    public int ruleID;
    public int genID = 1;
    public int gridStartX;
    public int gridStartZ;
    public int gridNumX;
    public int gridNumZ;
    public int gridGap;
    public int genInterval;

    /// <summary>Number of attempts to spawn an object at each spawn point, or 0 for no limit.</summary>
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
