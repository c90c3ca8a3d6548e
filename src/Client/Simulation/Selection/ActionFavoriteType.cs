namespace Game;

/// <summary>Whom a skill prefers among those it could hit. The last two choose nobody.</summary>
public enum ActionFavoriteType { Random, NearestEnemy, FarestEnemy, HpHighestEnemy, HpLowestEnemy, HpLowestFriend, NearestFriend }
