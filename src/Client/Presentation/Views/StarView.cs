namespace Game;

/// <summary>Shows a star.</summary>
public class StarView : WorldObjectView
{
    /// <summary>Somebody reached it who may not take it.</summary>
    public virtual void PlayMiss() { }
}
