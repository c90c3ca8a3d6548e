using System.Numerics;

namespace Zorva.Engine;

/// <summary>What the program decides before the engine starts.</summary>
public sealed record EngineOptions
{
    public string Title { get; init; } = "Zorva";

    public Vector2 WindowSize { get; init; } = new(1334, 750);
}
