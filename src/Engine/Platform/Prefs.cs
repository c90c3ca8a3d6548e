using System;
using System.Collections.Generic;
using System.IO;
using System.Text.Json;

namespace Zorva.Engine;

/// <summary>Persistent settings: integers and strings that are saved between runs of the program.</summary>
public static class Prefs
{
    private static Dictionary<string, object>? s_values;

    private static string FilePath => Folders.PersistentData + "/prefs.json";

    private static Dictionary<string, object> Values => s_values ??= Read();

    /// <summary>Returns a setting, or the fallback if it doesn't exist or has a different type.</summary>
    public static int Get(string key, int fallback) => Values.GetValueOrDefault(key) is int number ? number : fallback;

    public static string Get(string key, string fallback) => Values.GetValueOrDefault(key) is string text ? text : fallback;

    public static void Set(string key, int value) => Values[key] = value;

    public static void Set(string key, string value) => Values[key] = value;

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => Values.Remove(key);

    public static void DeleteAll() => Values.Clear();

    /// <summary>Writes all settings to disk. The engine also does this on exit.</summary>
    public static void Save()
    {
        if (s_values == null) return;
        try
        {
            Directory.CreateDirectory(Folders.PersistentData);
            // Write to a temporary file and rename it, so that a crash can't corrupt the existing file. Write the JSON by hand, because
            // JsonSerializer takes several milliseconds to inspect the types, which is too slow during a battle.
            using (FileStream file = File.Create(FilePath + ".new"))
            using (var json = new Utf8JsonWriter(file))
            {
                json.WriteStartObject();
                foreach ((string key, object value) in s_values)
                {
                    if (value is int number) json.WriteNumber(key, number);
                    else json.WriteString(key, (string)value);
                }
                json.WriteEndObject();
            }
            File.Move(FilePath + ".new", FilePath, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Error, $"The preferences can't be saved: {e.Message}");
        }
    }

    /// <summary>Saves the settings and removes them from memory. The next access reads the file again.</summary>
    internal static void Close()
    {
        Save();
        s_values = null;
    }

    private static Dictionary<string, object> Read()
    {
        Dictionary<string, object> values = [];
        try
        {
            if (!File.Exists(FilePath)) return values;
            using JsonDocument json = JsonDocument.Parse(File.ReadAllText(FilePath));
            if (json.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("it holds no names with values");
            foreach (JsonProperty entry in json.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.String) values[entry.Name] = entry.Value.GetString()!;
                else if (entry.Value.ValueKind == JsonValueKind.Number && entry.Value.TryGetInt32(out int number)) values[entry.Name] = number;
            }
            return values;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Warning, $"{FilePath} can't be read, so all preferences are at their defaults: {e.Message}");
            return [];
        }
    }
}
