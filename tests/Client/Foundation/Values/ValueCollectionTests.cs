/*
 * Checks the string-keyed dictionaries and the lists that scripts share with the engine. The focus
 * is on behaviour that differs from the standard collections: the key order after removals, the
 * results for missing keys, and whether a list passed as output is replaced or extended. The Keys
 * helper reads the order through GetKeys.
 */
using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class ValueCollectionTests
{
    private static List<string?> Keys<T>(ValueDictionary<T> values)
    {
        // The leftover entry proves that GetKeys empties the list first, since no expected list
        // below contains it.
        var keys = new StringList { "left over" };
        values.GetKeys(keys);
        return keys;
    }

    [Fact]
    public void A_new_dictionary_key_takes_the_slot_that_was_freed_last()
    {
        var values = new ObjectDictionary();
        foreach (string key in new[] { "a", "b", "c", "d" }) values.SetValue(key, key);
        values.SetValue("a", "again");
        Assert.Equal(["a", "b", "c", "d"], Keys(values));

        // This frees slot 1 and then slot 3. The last freed slot is used first, so "e" goes to
        // slot 3, "f" to slot 1, and "g" is appended.
        values.Remove("b");
        values.Remove("d");
        foreach (string key in new[] { "e", "f", "g" }) values.SetValue(key, key);
        Assert.Equal(["a", "f", "c", "e", "g"], Keys(values));

        // Clear must also forget the slot freed here, or "k0" would not come first.
        values.Remove("c");
        values.Clear();
        for (int i = 0; i < 500; i++) values.SetValue("k" + i, i);
        Assert.Equal("k0", Keys(values)[0]);
        Assert.Equal("k499", Keys(values)[499]);
    }

    [Fact]
    public void The_value_of_a_missing_dictionary_key_is_null_or_minus_one()
    {
        Assert.Null(new ObjectDictionary().GetValue("x"));
        Assert.Null(new StringStringDictionary().GetValue("x"));
        Assert.Equal(-1, new StringIntDictionary().GetValue("x"));
        Assert.Equal(-1f, new StringFloatDictionary().GetValue("x"));

        // A key with a null value still exists, so only HasHey can tell it from a missing key.
        var empty = new ObjectDictionary { ["x"] = null };
        Assert.True(empty.HasHey("x"));
        Assert.Throws<ArgumentNullException>(() => empty.GetValue(null!));
    }

    [Fact]
    public void Keys_and_values_of_a_dictionary_can_be_appended_to_two_lists()
    {
        var keys = new StringList { "old" };
        var values = new IntList { 0 };
        new StringIntDictionary { ["hp"] = 7, ["energy"] = 3 }.GetKeyValues(keys, values);
        Assert.Equal(["old", "hp", "energy"], keys);
        Assert.Equal([0, 7, 3], values);
    }

    [Fact]
    public void A_copied_dictionary_has_the_same_values_but_no_name()
    {
        var targets = new List<int>();
        // The copy is shallow: it holds the same list object.
        var source = new ObjectDictionary { name = "shot", ["targets"] = targets, ["id"] = 4 };
        ObjectDictionary copy = source.Copy();
        Assert.Same(targets, copy.GetValue("targets"));
        Assert.Equal("", copy.name);
        Assert.Equal(["targets", "id"], Keys(copy));
        Assert.Throws<ArgumentException>(() => ObjectDictionary.Transform(new StringIntDictionary()));
    }

    [Fact]
    public void Adding_a_key_twice_fails_and_keeps_the_first_value()
    {
        var values = new StringStringDictionary();
        values.AddLua("k", "first");
        Assert.Throws<ArgumentException>(() => values.AddLua("k", "second"));
        Assert.Equal("first", values.GetValue("k"));
    }

    [Fact]
    public void Strings_are_sorted_alphabetically_and_not_by_character_code()
    {
        var texts = new StringList { "banana", "Zoo", "Apple", "apple" };
        texts.SortAlphabet();
        // By character code, "Apple" and "Zoo" would come before "apple".
        Assert.Equal(["apple", "Apple", "banana", "Zoo"], texts);
    }
}
