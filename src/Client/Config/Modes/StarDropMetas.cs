using System.Collections.Generic;

namespace Game;

/// <summary>How much star power a role loses when it is hit, if it carries at least spMin and less than spMax.</summary>
public sealed class StarPowerDropMeta : IConfigRecord
{
    public int spMin;
    public int spMax;
    public List<StarPowerDropLevelMeta> listSPDLM = [];

    public void Read(ConfigRow row)
    {
        spMin = row.Int("spMin");
        spMax = row.Int("spMax");
        if (!row.HasList("spDropLevels")) return;
        listSPDLM = row.AllRecordsBy<StarPowerDropLevelMeta>("spDropLevels", static level => level.dpMin);
        if (listSPDLM.Count == 0) row.Complain("ConfigManager.loadStarPowerDropMetas: Star power drop metas is empty !", GameUtil.CHANNEL_SKILL, "spDropLevels: needs at least one row");
    }
}

/// <summary>How much star power a role loses if a hit takes at least dpMin and less than dpMax percent of its maximum HP.</summary>
public sealed class StarPowerDropLevelMeta : IConfigRecord
{
    public int dpMin;
    public int dpMax;
    /// <summary>Probability, in percent, that the hit makes the role lose star power.</summary>
    public int dropStarPro;
    public ExpressionNode? nodeDropStarPro;
    public int dropStarMin;
    public ExpressionNode? nodeDropStarMin;
    public int dropStarMax;
    public ExpressionNode? nodeDropStarMax;

    public void Read(ConfigRow row)
    {
        dpMin = row.Int("dpMin");
        dpMax = row.Int("dpMax");
        dropStarPro = row.Int("dropStarPro");
        nodeDropStarPro = row.Formula("dropStarPro");
        dropStarMin = row.Int("dropStarMin");
        nodeDropStarMin = row.Formula("dropStarMin");
        dropStarMax = row.Int("dropStarMax");
        nodeDropStarMax = row.Formula("dropStarMax");
    }
}

/// <summary>Which stars a role drops if it loses at least spMin and less than spMax star power.</summary>
public sealed class StarDropMeta : IConfigRecord
{
    public int spMin;
    public int spMax;
    public List<StarDropLevelMeta> listSDLM = [];

    public void Read(ConfigRow row)
    {
        spMin = row.Int("spMin");
        spMax = row.Int("spMax");
        if (!row.HasList("sDropLevels")) return;
        listSDLM = row.AllRecordsBy<StarDropLevelMeta>("sDropLevels", static level => level.spValue);
        if (listSDLM.Count == 0) row.Complain("ConfigManager.loadStarDropLevelMetas: Star drop metas is empty !", GameUtil.CHANNEL_SKILL, "sDropLevels: needs at least one row");
    }
}

/// <summary>How many stars of one size a role drops. Each of them is worth spValue star power.</summary>
public sealed class StarDropLevelMeta : IConfigRecord
{
    public int spValue;
    /// <summary>Not used, because the number of stars is always calculated with <see cref="nodeDropStar"/>.</summary>
    public int dropStar;
    public ExpressionNode? nodeDropStar;

    public void Read(ConfigRow row)
    {
        spValue = row.Int("spValue");
        dropStar = row.Int("dropStar");
        nodeDropStar = row.Formula("dropStar");
    }
}
