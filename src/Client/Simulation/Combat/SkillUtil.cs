namespace Game;

public static partial class SkillUtil
{
    public static bool IsEnableTag(SkillBaseMeta meta, TagType type) => meta.skillTags.Contains(GameTag.GetTagName(type));

    /// <summary>The heading after a turn of so many degrees from one heading toward another, the short way round.</summary>
    public static int CaculateAngleChange(int from, int to, int turn)
    {
        int way = to - from;
        if (way is > 0 and < 180 or <= -180)
        {
            int up = from + turn;
            return up >= 360 ? up - 360 : up;
        }
        int down = from - turn;
        return down < 0 ? down + 360 : down;
    }
}
