/*
 * Tells the kinds of world object apart; numbering starts at 1, so a default value of 0 matches
 * none.
 */
namespace Game;

public enum WorldObjectType
{
    Role = 1,
    Food = 2,
    Tool = 3,
    Star = 4,
    Hole = 5,
    Bullet = 6,
}
