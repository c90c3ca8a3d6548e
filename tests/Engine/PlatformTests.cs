/*
 * Tests stored preferences and device information. Prefs and Device are static, so the tests reach
 * them without an instance, and calls of Prefs.Close separate the preference tests from one
 * another.
 */
using System;
using System.IO;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class PlatformTests
{
    [Fact]
    public void Preferences_are_kept_when_the_game_restarts()
    {
        using (new EngineLoop(new NullBackend(), new EngineOptions()))
        {
            Prefs.Set("count", 7);
            Prefs.Set("name", "星");
        }
        // A value of another type counts as missing. "name" holds a text, so asking for a number
        // returns the default 3, and "count" read as text returns "?".
        Assert.Equal((7, 3, "星", "?"), (Prefs.Get("count", 0), Prefs.Get("name", 3), Prefs.Get("name", ""), Prefs.Get("count", "?")));
        Prefs.Delete("count");
        Assert.Equal((false, true, 5), (Prefs.Has("count"), Prefs.Has("name"), Prefs.Get("count", 5)));
        Prefs.DeleteAll();
        Assert.False(Prefs.Has("name"));
        Prefs.Close();
    }

    [Fact]
    public void A_damaged_preferences_file_is_ignored()
    {
        // Closing first makes the next Get read the file that is written here instead of values
        // already in memory.
        Prefs.Close();
        Directory.CreateDirectory(Folders.PersistentData);
        // The JSON ends after the colon and can't be parsed, so the default is returned.
        File.WriteAllText(Folders.PersistentData + "/prefs.json", "{\"count\":");
        Assert.Equal(1, Prefs.Get("count", 1));
        Prefs.Close();
    }

    [Fact]
    public void All_device_information_is_available()
    {
        Assert.All([Device.Model, Device.Name, Device.Language, Device.OperatingSystem, Device.ProcessorType], Assert.NotEmpty);
        Assert.True(Guid.TryParse(Device.UniqueId, out _));
        Assert.StartsWith("OpenGL ES 3", Device.Graphics.Version);
        Assert.True(Device.MemoryMegabytes > 0 && System.Net.IPAddress.TryParse(Device.Address, out _));
        using EngineLoop loop = new(new NullBackend(), new EngineOptions { Platform = Platform.Android });
        // The platform comes from the options, not from the machine that runs the test.
        Assert.Equal(Platform.Android, Device.Platform);
    }
}
