using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Adds the examples from docs/tables.md to a copy of the game's content, as the page describes.</summary>
public sealed class TableSampleTests(MistakeTests.Copy content) : IClassFixture<MistakeTests.Copy>
{
    private string Config => content.Root + "/Assets/Zorva/LuaScript/Config/";

    private void Replace(string file, string pattern, string replacement)
    {
        string text = File.ReadAllText(Config + file), changed = Regex.Replace(text, pattern, _ => replacement, RegexOptions.Singleline);
        Assert.NotEqual(text, changed);
        File.WriteAllText(Config + file, changed);
    }

    [Fact]
    public void Examples_from_the_table_documentation_pass_the_content_checks()
    {
        string page = File.ReadAllText(Folders.ApplicationData + "/../docs/tables.md");
        string[] samples = [.. Regex.Matches(page, "^```lua\n(.*?)^```", RegexOptions.Multiline | RegexOptions.Singleline).Select(found => found.Groups[1].Value)];
        Assert.Equal(8, samples.Length);
        (string skill, string creature, string call, string food, string passive) = (samples[0], samples[1], samples[2], samples[3], samples[4]);
        (string mode, string kind, string entry) = (samples[5], samples[6], samples[7]);

        Replace("Roles/Blade.lua", @"    \{\s+(--[^\n]*\s+)?id = 1103,.*?\n    \},\n", skill);
        File.WriteAllText(Config + "Wolf.lua", creature);
        Replace("Tables.lua", "\"EveryRole\"", "\"Wolf\", \"EveryRole\"");
        Replace("Roles/Mage.lua", @"    \{\s+(--[^\n]*\s+)?id = 1303,.*?\n    \},\n", call);
        Replace("Items.lua", "items = \\{\n", "items = {\n" + food);
        Replace("EveryRole.lua", "passives = \\{\n", "passives = {\n" + passive);
        foreach (string played in (string[])["Stars", "LastOne"]) Replace($"Modes/{played}.lua", "2005\\}", "2005, 2006}");
        File.WriteAllText(Config + "Modes/ThreeLives.lua", mode);
        Replace("Tables.lua", "\"Modes.Stars\"", "\"Modes.Stars\", \"Modes.ThreeLives\"");
        Replace("../Play.lua", "KINDS = \\{\n", "KINDS = {\n" + kind);
        Replace("../UI/MainMenu.lua", "ENTRIES = \\{\n", "ENTRIES = {\n" + entry);
        content.ExpectRight();
    }
}
