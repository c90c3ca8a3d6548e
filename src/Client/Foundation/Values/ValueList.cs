using System;
using System.Collections.Generic;

namespace QVEngine.LuaType;

/// <summary>A list for data that scripts and the client exchange.</summary>
public abstract class ValueList<T> : List<T>
{
    public void AddItem(T item) => Add(item);

    public int GetItemCount() => Count;

    public T GetItem(int i) => this[i];
}

public sealed class StringList : ValueList<string?>
{
    /// <summary>Sorts alphabetically, by the rules of the current culture.</summary>
    public void SortAlphabet() => Sort(StringComparer.CurrentCulture);
}

public sealed class IntList : ValueList<int>;

public sealed class FloatList : ValueList<float>;

public sealed class ObjectList : ValueList<object?>;
