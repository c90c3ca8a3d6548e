using System;
using System.Collections.Generic;
using System.IO;
using System.Text.Json;

namespace Zorva.Engine;

/// <summary>Whole numbers and texts that the program finds again at its next start.</summary>
public static class Prefs
{
    private static Dictionary<string, JsonElement>? s_values;

    private static string FilePath => Folders.PersistentData + "/prefs.json";

    private static Dictionary<string, JsonElement> Values => s_values ??= Read();

    /// <summary>The fallback also stands in for a value of another type.</summary>
    public static int Get(string key, int fallback) =>
        Values.TryGetValue(key, out JsonElement value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number) ? number : fallback;

    public static string Get(string key, string fallback) =>
        Values.TryGetValue(key, out JsonElement value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : fallback;

    public static void Set(string key, int value) => Values[key] = JsonSerializer.SerializeToElement(value);

    public static void Set(string key, string value) => Values[key] = JsonSerializer.SerializeToElement(value);

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => Values.Remove(key);

    public static void DeleteAll() => Values.Clear();

    /// <summary>Writes the values to disk. The engine does so too when it ends.</summary>
    public static void Save()
    {
        if (s_values == null) return;
        try
        {
            Directory.CreateDirectory(Folders.PersistentData);
            // Written beside and moved, so that a crash leaves the old file.
            File.WriteAllText(FilePath + ".new", JsonSerializer.Serialize(s_values));
            File.Move(FilePath + ".new", FilePath, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Error, $"The preferences can't be saved: {e.Message}");
        }
    }

    /// <summary>Saves and forgets the values: the next use reads the file again.</summary>
    internal static void Close()
    {
        Save();
        s_values = null;
    }

    private static Dictionary<string, JsonElement> Read()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(FilePath)) ?? [] : [];
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Warning, $"{FilePath} can't be read, so all preferences are at their defaults: {e.Message}");
            return [];
        }
    }
}
