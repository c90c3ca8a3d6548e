namespace Game;

/// <summary>
/// Which collisions stop a dashing role or a bullet. With the "Changed" values, an obstacle doesn't stop the role or bullet, but changes
/// its direction. Despite the names, "ChangedTan" means bouncing off the obstacle, and "ChangedMirror" means sliding along it.
/// </summary>
public enum StopConditionType
{
    Col_ColliderOrEnemy = 0,
    Col_Collider = 1,
    Col_ColliderChangedTan = 2,
    Col_Enemy = 3,
    Col_ColliderChangedMirror = 4,
    Col_ColliderChangedMirrorOrEnemy = 5,
    Col_TimeOut = 6,
}
