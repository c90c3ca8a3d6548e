using System;

namespace QVEngine;

/// <summary>A setting that start-up may fix once, on top of its default if it has one.</summary>
public sealed class WriteOnce<T>
{
    private T _value;
    private bool? _isSet;   // null: there is no default and nothing was set yet

    public WriteOnce() => _value = default!;

    public WriteOnce(T defaultValue)
    {
        _value = defaultValue;
        _isSet = false;
    }

    public T Value
    {
        get => _isSet != null ? _value : throw new InvalidOperationException("Value not set");
        set
        {
            if (_isSet == true) throw new InvalidOperationException("Value already set");
            _value = value;
            _isSet = true;
        }
    }

    public T ValueOrDefault => _value;

    public static implicit operator T(WriteOnce<T> setting) => setting.Value;

    public override string ToString() => _isSet == null ? "" : _value?.ToString() ?? "";
}
