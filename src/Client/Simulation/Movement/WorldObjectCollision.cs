namespace Game;

/// <summary>What a moving object does about what it runs into.</summary>
public class WorldObjectCollision
{
    public virtual void Simulate() { }
}
