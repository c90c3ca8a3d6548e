namespace Zorva.Engine;

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static Spread operator *(Spread spread, float factor) => new(spread.Min * factor, spread.Max * factor);

    internal float Draw() => LocalRandom.Range(Min, Max);
}
