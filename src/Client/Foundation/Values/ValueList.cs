using System;
using System.Collections.Generic;

namespace QVEngine.LuaType;

/// <summary>A list that scripts and the client pass to each other.</summary>
public abstract class ValueList<T> : List<T>
{
    public void AddItem(T item) => Add(item);

    public int GetItemCount() => Count;

    public T GetItem(int i) => this[i];
}

public sealed class StringList : ValueList<string?>
{
    /// <summary>Sorts as a person would: letters first, then case.</summary>
    public void SortAlphabet() => Sort(StringComparer.CurrentCulture);
}

public sealed class IntList : ValueList<int>;

public sealed class FloatList : ValueList<float>;

public sealed class ObjectList : ValueList<object?>;
