using System;

namespace QVEngine;

/// <summary>A setting that can be assigned only once, during start-up. A default value doesn't count as an assignment.</summary>
public sealed class WriteOnce<T>
{
    private T _value;
    private bool? _isSet;   // true: assigned; false: not assigned, has a default value; null: not assigned, no default value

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
