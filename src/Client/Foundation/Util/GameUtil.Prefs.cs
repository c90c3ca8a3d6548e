/*
 * Passes the player's saved settings through to the engine's Prefs, so that callers can use them
 * via GameUtil. Values are integers or strings, and the getters without a default supply their
 * own.
 */
using Zorva.Engine;

namespace Game;

public static partial class GameUtil
{
    /// <summary>
    /// A result of 0 can mean a stored 0 or a missing key; PlayerPrefsHasKey tells them apart.
    /// </summary>
    public static int PlayerPrefsGetInt(string key) => Prefs.Get(key, 0);
    public static int PlayerPrefsGetInt(string key, int defaultValue) => Prefs.Get(key, defaultValue);
    public static string PlayerPrefsGetString(string key) => Prefs.Get(key, "");
    public static string PlayerPrefsGetString(string key, string defaultValue) => Prefs.Get(key, defaultValue);
    public static void PlayerPrefsSetInt(string key, int value) => Prefs.Set(key, value);
    public static void PlayerPrefsSetString(string key, string value) => Prefs.Set(key, value);
    public static bool PlayerPrefsHasKey(string key) => Prefs.Has(key);
    public static void PlayerPrefsDeleteKey(string key) => Prefs.Delete(key);
    public static void PlayerPrefsDeleteAll() => Prefs.DeleteAll();
    public static void PlayerPrefsSave() => Prefs.Save();
}
