using System;
using System.Linq;
using System.Reflection;

namespace Game;

/// <summary>Stands beside the number of a kind and names its classes.</summary>
[AttributeUsage(AttributeTargets.Field)]
internal abstract class KindAttribute : Attribute
{
    public abstract object NewRow();
    public abstract object NewThing();
}

/// <typeparam name="TRow">Of its rows in the tables.</typeparam>
/// <typeparam name="TThing">Of what they bring about in a battle.</typeparam>
internal sealed class KindAttribute<TRow, TThing> : KindAttribute where TRow : new() where TThing : new()
{
    public override object NewRow() => new TRow();
    public override object NewThing() => new TThing();
}

/// <summary>The kinds of an enumeration that counts up from 0.</summary>
internal static class Kinds<TType> where TType : struct, Enum
{
    private static readonly KindAttribute?[] s_all =
        [.. Enum.GetNames<TType>().Select(static name => typeof(TType).GetField(name)!.GetCustomAttribute<KindAttribute>())];

    /// <summary>Nothing for a number without a kind.</summary>
    public static KindAttribute? Find(int number) => (uint)number < s_all.Length ? s_all[number] : null;
}
