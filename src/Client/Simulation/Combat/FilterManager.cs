namespace Game;

/// <summary>Chooses among the targets of an effect.</summary>
public sealed class FilterManager
{
    public void Init() { }
}
