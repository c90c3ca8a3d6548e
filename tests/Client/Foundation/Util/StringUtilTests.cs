/*
 * Checks string helpers for case conversion, shortening, byte lengths, joining and searching. Most
 * conversions sit in a static table whose rows pair the expected text with the helper's result,
 * and one theory compares the two. The facts below cover what doesn't fit that table: boolean
 * checks, piece counts, templates found in several texts, and callbacks.
 */
using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class StringUtilTests
{
    /// <summary>
    /// The expected text comes first. The helpers run while this field is initialized, so a helper
    /// that throws breaks the type initializer instead of failing one row.
    /// </summary>
    public static readonly TheoryData<string, string> Cases = new()
    {
        { "RoleSkillId", "role_skill_id".SnakeToUpperCamel() },
        { "AB", "__a__b_".SnakeToUpperCamel() },
        { "roleSkillId", "role_skill_id".SnakeToLowerCamel() },
        { "aB", "_a_b".SnakeToLowerCamel() },
        { "", "___".SnakeToLowerCamel() },
        { "abc...", "abcdefgh".Limit(6, "...") },
        { "abc", "abc".Limit(6, "...") },
        { "abcd..", "abcdef".Limit(6, "..") },
        { "ab..", "ab  cdef".Limit(6, "..") },
        { "ab星", "ab星星".SubstringInByte(5) },
        { "ab", "ab".SafeSubstringInByte(5) },
        { "007", StringUtil.GetFormatNumber(7, 3) },
        { "1234", StringUtil.GetFormatNumber(1234, 3) },
        { "", "ab".Repeat(-1) },
        { "ababab", "ab".Repeat(3) },
        { "Hello World", "hELLO wORLD".ToTitleCase() },
        { "x", StringExtensions.Trim("_-x-", "_", "-") },
        { "1.50|2.00", new[] { 1.5, 2 }.ConcatWith("|", "f2", System.Globalization.CultureInfo.InvariantCulture) },
        { "b,c", StringUtil.Join(",", ["a", "b", "c", "d"], 1, 2) },
        { "a-b", "a-b".ReplaceIfNotNullOrWhiteSpace("-", " ") },
        { "C:/a/b", @"C:\a\b".ToMacPath() },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void Scripts_can_reformat_strings_with_helper_functions(string expected, string actual) => Assert.Equal(expected, actual);

    [Fact]
    public void Strings_can_be_checked_for_being_empty_or_blank()
    {
        Assert.Equal((true, true, false), (((string?)null).IsNullOrEmpty(), "".IsNullOrEmpty(), " ".IsNullOrEmpty()));
        Assert.Equal((true, false), (" \t\r\n".IsNullOrWhiteSpace(), "a ".IsNullOrWhiteSpace()));
        // Without arguments nothing can match, while the empty string is contained in any text.
        Assert.Equal((false, true), ("abc".IncludeAny(), "abc".IncludeAny("x", "")));
        Assert.True("ＡＢＣ def".CompareIgnoreWidthAndCase("abc"));
        Assert.Equal(3, StringExtensions.Split("a,,b", ',').Length);
        Assert.Equal(2, StringExtensions.Split("a,,b", ",", StringSplitOptions.RemoveEmptyEntries).Length);
        // Wide characters count as two bytes and half-width ones as one: 1 + 1 + 2 = 4. So a limit
        // of 5 bytes cuts "ab星星" after the first star.
        Assert.Equal(4, "aｱ星".GetByteCount());
    }

    [Theory]
    [InlineData("_", "btn_{0}_icon", "btn_1_icon", "btn_2_icon", "btn_3_icon")]
    [InlineData("_", "a_{0}_{1}", "a_1_x_7", "a_2_y")]
    [InlineData("-", "a_{0}", "a-1", "a-2")]
    public void A_common_template_is_found_for_similar_strings(string separator, string template, params string[] texts) =>
        Assert.Equal([template], StringUtil.GetFormattableTexts(separator, texts));

    [Fact]
    public void A_search_passes_the_index_of_the_first_match_to_its_callback()
    {
        List<int> found = [];
        int[] numbers = [1, 4, 6];
        // Only index 1 is reported, although 6 at index 2 is even too.
        numbers.FindIndex(number => number % 2 == 0, found.Add);
        // Without a match the callback isn't called, so no -1 ends up in the list.
        numbers.FindIndex(number => number > 9, found.Add);
        ((Action<int>?)null).Call(5);
        ((Action<int>)found.Add).Call(7);
        Assert.Equal([1, 7], found);
    }
}
