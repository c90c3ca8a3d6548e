namespace Game;

/// <summary>Which target a skill prefers. The last two values aren't implemented: skills that use them find no target.</summary>
public enum ActionFavoriteType { Random, NearestEnemy, FarestEnemy, HpHighestEnemy, HpLowestEnemy, HpLowestFriend, NearestFriend }
