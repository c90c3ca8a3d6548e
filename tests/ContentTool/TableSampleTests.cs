using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>What docs/tables.md shows, written where the page says.</summary>
public sealed class TableSampleTests(MistakeTests.Copy content) : IClassFixture<MistakeTests.Copy>
{
    private string Config => content.Root + "/Assets/Zorva/LuaScript/Config/";

    private void Replace(string file, string words, string others)
    {
        string text = File.ReadAllText(Config + file), changed = Regex.Replace(text, words, _ => others, RegexOptions.Singleline);
        Assert.NotEqual(text, changed);
        File.WriteAllText(Config + file, changed);
    }

    [Fact]
    public void Every_sample_of_the_tables_can_be_used_as_it_stands()
    {
        string page = File.ReadAllText(Folders.ApplicationData + "/../docs/tables.md");
        string[] samples = [.. Regex.Matches(page, "^```lua\n(.*?)^```", RegexOptions.Multiline | RegexOptions.Singleline).Select(found => found.Groups[1].Value)];
        Assert.Equal(5, samples.Length);
        (string skill, string creature, string call, string food, string passive) = (samples[0], samples[1], samples[2], samples[3], samples[4]);

        Replace("Roles/Blade.lua", @"    \{\s+(--[^\n]*\s+)?id = 1103,.*?\n    \},\n", skill);
        File.WriteAllText(Config + "Wolf.lua", creature);
        Replace("Tables.lua", "\"EveryRole\"", "\"Wolf\", \"EveryRole\"");
        Replace("Roles/Mage.lua", @"    \{\s+(--[^\n]*\s+)?id = 1303,.*?\n    \},\n", call);
        Replace("Items.lua", "items = \\{\n", "items = {\n" + food);
        Replace("EveryRole.lua", "passives = \\{\n", "passives = {\n" + passive);
        foreach (string mode in (string[])["Stars", "LastOne"]) Replace($"Modes/{mode}.lua", "2005\\}", "2005, 2006}");
        content.ExpectRight();
    }
}
