using System.Collections;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Object pools for the dictionaries passed with events and notifications. A receiver that wants to keep a dictionary sets
/// the key <see cref="DONOT_POOL"/> in it. After <see cref="Destroy"/>, every dictionary is newly allocated.
/// </summary>
public sealed class PoolManager
{
    public const string DONOT_POOL = "donot_pool";
    private const int MaxIdle = 10;

    private Pool<ObjectDictionary>? _objects;
    private Pool<StringIntDictionary>? _ints;
    private Pool<StringFloatDictionary>? _floats;
    private Pool<StringStringDictionary>? _texts;

    public void Init()
    {
        _objects = new();
        _ints = new();
        _floats = new();
        _texts = new();
    }

    public void Destroy()
    {
        _objects = null;
        _ints = null;
        _floats = null;
        _texts = null;
    }

    public ObjectDictionary RetrieveObjectDictionary() => _objects?.Take() ?? new();
    public StringIntDictionary RetrieveStrIntDictionary() => _ints?.Take() ?? new();
    public StringFloatDictionary RetrieveStrFloatDictionary() => _floats?.Take() ?? new();
    public StringStringDictionary RetrieveStrStrDictionary() => _texts?.Take() ?? new();

    public void ReturnObjectDictionary(ObjectDictionary? item) => _objects?.Return(item);
    public void ReturnStrIntDictionary(StringIntDictionary? item) => _ints?.Return(item);
    public void ReturnStrFloatDictionary(StringFloatDictionary? item) => _floats?.Return(item);
    public void ReturnStrStrDictionary(StringStringDictionary? item) => _texts?.Return(item);

    private sealed class Pool<T> where T : class, IDictionary
    {
        private readonly Stack<T> _idle = new(MaxIdle);

        public T? Take()
        {
            // Dictionaries are only cleared here, not in Return, because a receiver may still be reading a dictionary that was just
            // returned.
            if (_idle.TryPop(out T? item)) item.Clear();
            return item;
        }

        public void Return(T? item)
        {
            // Ignore a dictionary that is already in the pool. Otherwise, two callers could get the same one.
            if (item != null && _idle.Count < MaxIdle && !item.Contains(DONOT_POOL) && !_idle.Contains(item)) _idle.Push(item);
        }
    }
}
