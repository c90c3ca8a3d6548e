/*
 * Holds a notification's data as parallel lists, where the key at an index belongs to the value at
 * the same index. GameUtil keeps one instance per value type and, for each notification, sets the
 * name, clears the lists, refills them from a dictionary and passes the instance to the listeners.
 */
using QVEngine.LuaType;

namespace Game;

public enum GameNotificationType { Int, Float, String, Object }

/// <summary>Parameters of a notification: a list of keys and a list of values of a single type.</summary>
public sealed class GameNotificationParam(GameNotificationType t)
{
    private const int Capacity = 10;

    public string name = "";
    public readonly GameNotificationType type = t;
    public readonly StringList listKeys = new() { Capacity = Capacity };

    // Only the list for the notification's own type is created.
    public readonly IntList? listInts = t == GameNotificationType.Int ? new() { Capacity = Capacity } : null;
    public readonly FloatList? listFloats = t == GameNotificationType.Float ? new() { Capacity = Capacity } : null;
    public readonly StringList? listStrings = t == GameNotificationType.String ? new() { Capacity = Capacity } : null;
    public readonly ObjectList? listObjects = t == GameNotificationType.Object ? new() { Capacity = Capacity } : null;

    /// <summary>
    /// Counts keys because that list exists for every type, while three of the four value lists are
    /// null.
    /// </summary>
    public int GetCount() => listKeys.Count;

    /// <summary>
    /// Leaves the name unchanged, so a reused instance needs a new one assigned separately.
    /// </summary>
    public void Clear()
    {
        listKeys.Clear();
        listInts?.Clear();
        listFloats?.Clear();
        listStrings?.Clear();
        listObjects?.Clear();
    }

    /// <summary>
    /// Requires type Int, since listInts is null otherwise; the other setters depend on their own
    /// types likewise.
    /// </summary>
    public void SetValueInt(string key, int value) => Add(key, listInts!, value);

    public void SetValueFloat(string key, float value) => Add(key, listFloats!, value);

    public void SetValueString(string key, string? value) => Add(key, listStrings!, value);

    public void SetValueObject(string key, object? value) => Add(key, listObjects!, value);

    /// <summary>
    /// Adds to both lists in one call to keep their indexes aligned.
    /// </summary>
    private void Add<T>(string key, ValueList<T> values, T value)
    {
        listKeys.Add(key);
        values.Add(value);
    }
}
