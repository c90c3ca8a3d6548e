namespace Game;

/// <summary>Carries an object along the curve of a jump.</summary>
public class WorldObjectCurve
{
    public virtual void Simulate() { }
}
