/*
 * Provides the types on which the tests of the script binding call methods, set members and attach
 * callbacks. Robot combines fields, properties, overloads, optional and ref parameters,
 * collections, an event and a delegate, and Giant adds inheritance and a hidden member. The tests
 * expect exact results, so changed default values or formulas here break them.
 */
using System;
using System.Collections.Generic;

namespace Zorva.Tests.Samples;

/// <summary>
/// Blue follows Green and is therefore 6.
/// </summary>
public enum Colour { Red, Green = 5, Blue }

public delegate int Judge(string name, int points);

/// <summary>A class with every kind of member that scripts can use.</summary>
public class Robot(string name = "none")
{
    public const string Maker = "Zorva";
    public static int s_built;
    private static readonly int[] s_spares = new int[2];
    /// <summary>
    /// Returns a reference, so that an assignment writes into the array although the property has
    /// no setter.
    /// </summary>
    public static ref int s_wheels => ref s_spares[1];

    public int energy = 10;
    public float speed;
    public Colour colour;
    public long serial;
    public object? cargo;
    public Judge? judge;

    public event Action<Robot>? Moved;

    public string Name { get; set; } = name;
    public double Weight => 2.5;
    public int[] Codes { get; } = [3, 1, 4];
    public List<string> Parts { get; } = ["arm", "leg"];
    public Dictionary<string, int> Stock { get; } = new() { ["bolt"] = 7 };

    public static Robot Build(string name) => new(name);

    public int Add(int a, int b) => a + b;
    /// <summary>
    /// With the default offset, Scale(2) is 2.5 * 2 + 100 = 105.
    /// </summary>
    public double Scale(double by, double offset = 100) => Weight * by + offset;
    public string Join(string separator, params string[] words) => string.Join(separator, words);

    public string Pick(int number) => $"int {number}";
    public string Pick(double number) => $"double {number}";
    public string Pick(string text) => $"text {text}";
    public string Pick(Robot other) => $"robot {other.Name}";
    public string Pick(Colour colour, int count) => $"{count} {colour}";

    /// <summary>
    /// Scripts get the result, left and taken as three return values: ('bolt', 4) gives true, 1 and
    /// 5.
    /// </summary>
    public bool TryTake(string part, out int left, ref int taken)
    {
        left = 1;
        taken++;
        return part == "bolt";
    }

    public void Move() => Moved?.Invoke(this);
    public void Fail() => throw new InvalidOperationException("out of oil");
    public int Sum(List<int> numbers)
    {
        int sum = 0;
        foreach (int number in numbers) sum += number;
        return sum;
    }

    /// <summary>
    /// Changes both arguments in place. The bag { oil, eye } becomes { eye, arm, leg }, and { bolt
    /// = 1, nut = 2, cog = 3 } becomes { bolt = 8, cog = 3 }.
    /// </summary>
    public void Pack(List<string> bag, Dictionary<string, int> counts)
    {
        bag.RemoveAt(0);
        bag.AddRange(Parts);
        counts.Remove("nut");
        foreach ((string part, int count) in Stock) counts[part] = counts.GetValueOrDefault(part) + count;
    }

    public bool IsUpper(char letter) => char.IsUpper(letter);
}

public class Giant : Robot
{
    /// <summary>
    /// Hides the property instead of overriding it, so code that sees a Giant as a Robot still
    /// reads the base name.
    /// </summary>
    public new string Name => "giant";
    public bool IsTall = true;
}
