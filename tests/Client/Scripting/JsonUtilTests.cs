/*
 * Pins down how JsonUtil reads and writes JSON, both from C# and from Lua scripts. Decode reports
 * success separately from its value, because a valid null and a failure both return null. Encode
 * returns null for content it can't write. The script tests run a short chunk in a new LuaState
 * and compare what it returns.
 */
using System;
using System.Collections.Generic;
using System.Text;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class JsonUtilTests
{
    [Theory]
    [InlineData("[1,2]", "[1, 2]")]
    [InlineData(" [,1 2,, ] left over", "[1, 2]")]
    [InlineData("""{"a":1 "b":[], "a":{"c":null}}""", """{"a":{"c":null}, "b":[]}""")]
    [InlineData("true xyz", "true")]
    [InlineData("-12.5e1", "-125")]
    [InlineData("01", "1")]
    [InlineData("""
        "\u0041\q\/\n\u00e9\ud83d\ude00"
        """, """
        "A/\n\u00e9\ud83d\ude00"
        """)]
    public void JSON_can_be_read_even_if_it_has_minor_syntax_errors(string json, string written)
    {
        // Encoding the value again shows what was understood: separators may be missing or
        // doubled, the last of two equal keys wins, the unknown escape \q vanishes, and text after
        // the first value is ignored.
        object? value = JsonUtil.Decode(json, out bool success);
        Assert.True(success);
        Assert.Equal(written, JsonUtil.Encode(value));
    }

    [Theory]
    [InlineData("")]
    [InlineData("nul")]
    [InlineData("TRUE")]
    [InlineData("+1")]
    [InlineData(".5")]
    [InlineData("1-2")]
    [InlineData("[1")]
    [InlineData("""{"a" 1}""")]
    [InlineData("""{a:1}""")]
    [InlineData("\"open")]
    [InlineData("\"open\\")]
    [InlineData("\"\\u12\"")]
    [InlineData("\"\\u 123\"")]
    public void Invalid_JSON_is_rejected(string json)
    {
        // Leftover text isn't tolerated everywhere: "true xyz" can be read, but "1-2" fails as a
        // malformed number.
        Assert.Null(JsonUtil.Decode(json, out bool success));
        Assert.False(success);
    }

    [Theory]
    [InlineData("null", true)]
    [InlineData("nul", false)]
    public void A_script_can_distinguish_null_from_invalid_JSON(string json, bool success)
    {
        using var lua = new LuaState();
        // The out parameter reaches Lua as a second result, which select picks. The inner
        // parentheses cut the arguments to one value.
        Assert.Equal(success, lua.Load("return select(2, Game.JsonUtil.Decode((...)))"u8, "test.lua").Call(json));
    }

    [Theory]
    [InlineData("{ 1, { 2 }, 'x' }", """[1, [2], "x"]""")]
    [InlineData("{ hp = { 5 } }", """{"hp":[5]}""")]
    [InlineData("{ [3] = true }", """{"3":true}""")]
    [InlineData("{}", "{}")]
    [InlineData("{ print }", null)]
    public void A_script_can_convert_its_tables_to_JSON(string table, string? json)
    {
        using var lua = new LuaState();
        // An empty table becomes an object, not a list, and so does one whose keys don't start at
        // 1. A function can't be written, so the result is nil.
        Assert.Equal(json, lua.Load(Encoding.UTF8.GetBytes($"return Game.JsonUtil.Encode({table})"), "test.lua").Call());
    }

    [Fact]
    public void JSON_that_is_nested_too_deeply_is_rejected_instead_of_crashing_the_game()
    {
        // The depth limit must lie between these two sizes. A stack overflow can't be caught in
        // .NET and would end the whole test run.
        JsonUtil.Decode(new string('[', 400) + new string(']', 400), out bool success);
        Assert.True(success);
        JsonUtil.Decode(new string('[', 1_000_000), out success);
        Assert.False(success);

        // A list that contains itself has no end, so Encode has to give up at some depth.
        var itself = new ObjectList();
        itself.Add(itself);
        Assert.Null(JsonUtil.Encode(itself));
    }

    [Fact]
    public void Numbers_are_written_to_JSON_with_up_to_fifteen_digits()
    {
        // With fifteen digits, the rounding error of 0.1 + 0.2 disappears, while that of 0.1f
        // remains visible once it is widened to double. An enum is written as its number.
        Assert.Equal("[0.3, 0.100000001490116, 100, 1E+15, 1E-05, 1]", JsonUtil.Encode(new object[] { 0.1 + 0.2, 0.1f, 100L, 1e15, 0.00001, DayOfWeek.Monday }));
        // One unsupported element makes the whole result null, whereas a char throws.
        Assert.Null(JsonUtil.Encode(new List<object> { new object() }));
        Assert.Throws<InvalidCastException>(() => JsonUtil.Encode('x'));
    }
}
