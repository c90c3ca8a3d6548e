using System.Collections;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Recycles the dictionaries that go with events and notifications. Whoever wants to keep one sets the key
/// <see cref="DONOT_POOL"/> in it. Without pools every dictionary is new, and one given back is dropped.
/// </summary>
public sealed class PoolManager
{
    public const string DONOT_POOL = "donot_pool";
    private const int MaxIdle = 10;

    private Pool<ObjectDictionary>? objectDictionaryPool;
    private Pool<StringIntDictionary>? strIntDictionaryPool;
    private Pool<StringFloatDictionary>? strFloatDictionaryPool;
    private Pool<StringStringDictionary>? strStrDictionaryPool;

    public void Init()
    {
        objectDictionaryPool = new();
        strIntDictionaryPool = new();
        strFloatDictionaryPool = new();
        strStrDictionaryPool = new();
    }

    public void Destroy()
    {
        objectDictionaryPool = null;
        strIntDictionaryPool = null;
        strFloatDictionaryPool = null;
        strStrDictionaryPool = null;
    }

    public ObjectDictionary RetrieveObjectDictionary() => objectDictionaryPool?.Take() ?? new();
    public StringIntDictionary RetrieveStrIntDictionary() => strIntDictionaryPool?.Take() ?? new();
    public StringFloatDictionary RetrieveStrFloatDictionary() => strFloatDictionaryPool?.Take() ?? new();
    public StringStringDictionary RetrieveStrStrDictionary() => strStrDictionaryPool?.Take() ?? new();

    public void ReturnObjectDictionary(ObjectDictionary? item) => objectDictionaryPool?.Return(item);
    public void ReturnStrIntDictionary(StringIntDictionary? item) => strIntDictionaryPool?.Return(item);
    public void ReturnStrFloatDictionary(StringFloatDictionary? item) => strFloatDictionaryPool?.Return(item);
    public void ReturnStrStrDictionary(StringStringDictionary? item) => strStrDictionaryPool?.Return(item);

    private sealed class Pool<T> where T : class, IDictionary
    {
        private readonly Stack<T> _idle = new(MaxIdle);

        public T? Take()
        {
            // Emptied only now: a receiver may still read what was just given back.
            if (_idle.TryPop(out T? item)) item.Clear();
            return item;
        }

        public void Return(T? item)
        {
            // One that came back twice would go out to two users at once.
            if (item != null && _idle.Count < MaxIdle && !item.Contains(DONOT_POOL) && !_idle.Contains(item)) _idle.Push(item);
        }
    }
}
