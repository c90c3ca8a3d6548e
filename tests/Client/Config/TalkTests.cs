/*
 * Runs Talk.lua in a fresh Lua state and checks that the shared TalkMeta table then has a text for
 * three keys.
 */
using System.IO;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public class TalkTests
{
    [Theory]
    [InlineData("swim")]
    [InlineData("noSwim")]
    [InlineData("collectStarFull")]
    public void Roles_have_texts_for_their_speech_bubbles(string key)
    {
        using var lua = new LuaState();
        lua.Load(File.ReadAllBytes(TestTables.ScriptFolder() + "/Config/Talk.lua"), "Talk.lua").Call();
        Assert.NotEmpty(TalkMeta.instance[key]);
        // Inserting under a key that is already taken must keep the first text.
        TalkMeta.Insert(key, "later");
        Assert.NotEqual("later", TalkMeta.instance[key]);
    }
}
