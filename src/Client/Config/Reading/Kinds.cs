using System;
using System.Linq;
using System.Reflection;

namespace Game;

/// <summary>Assigns two classes to an enum value: one for its config record, and one that implements it in battles.</summary>
[AttributeUsage(AttributeTargets.Field)]
internal abstract class KindAttribute : Attribute
{
    public abstract object NewRow();
    public abstract object NewThing();
}

/// <typeparam name="TRow">Class of the config record.</typeparam>
/// <typeparam name="TThing">Class that implements the behaviour in battles.</typeparam>
internal sealed class KindAttribute<TRow, TThing> : KindAttribute where TRow : new() where TThing : new()
{
    public override object NewRow() => new TRow();
    public override object NewThing() => new TThing();
}

/// <summary>The <see cref="KindAttribute"/>s of an enum, whose values must be 0, 1, 2 and so on.</summary>
internal static class Kinds<TType> where TType : struct, Enum
{
    private static readonly KindAttribute?[] s_all =
        [.. Enum.GetNames<TType>().Select(static name => typeof(TType).GetField(name)!.GetCustomAttribute<KindAttribute>())];

    /// <summary>Returns the attribute of an enum value, or null if there is none.</summary>
    public static KindAttribute? Find(int number) => (uint)number < s_all.Length ? s_all[number] : null;
}
