namespace Game;

/// <summary>Which target a skill prefers. The last two values aren't implemented and select no one.</summary>
public enum ActionFavoriteType { Random, NearestEnemy, FarestEnemy, HpHighestEnemy, HpLowestEnemy, HpLowestFriend, NearestFriend }
