/*
 * Checks that BaseDataManager keeps records in list order with unique ids, and that Singleton
 * creates its instance on demand and again after Depose.
 */
using System;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class DataTests
{
    private sealed class Row : BaseData
    {
        /// <summary>
        /// Differs from the id, so the manager's hash can be traced to the records' own hashes: 112
        /// XOR 144 is 224.
        /// </summary>
        public override int GetHash() => id * 16;
    }

    [Fact]
    public void A_second_record_with_the_same_id_is_ignored()
    {
        var rows = new BaseDataManager<Row>();
        Assert.Null(rows.First());
        Row first = new() { id = 7 };
        rows.Add(first);
        rows.Add(new Row { id = 7 });
        rows.Insert(0, new Row { id = 9 });
        Assert.Equal([9, 7], rows.All().Select(row => row.id));
        Assert.Same(first, rows.Get(7));
        Assert.Equal((7 * 16) ^ (9 * 16), rows.GetHash());
        Assert.Null(rows.GetByIndex(2));
        Assert.Null(rows.GetByIndex(-1));

        // An insert beyond the end must throw before it registers the id, or Has(8) would report a
        // record that is not in the list.
        Assert.Throws<ArgumentOutOfRangeException>(() => rows.Insert(5, new Row { id = 8 }));
        Assert.False(rows.Has(8));

        // Sorting moves 7 ahead of 9, although 9 was inserted at the front.
        rows.Sort();
        Assert.Same(first, rows.First());
        rows.Remove(first);
        Assert.False(rows.Has(7));
        Assert.Equal(1, rows.Count());
    }

    [Fact]
    public void A_singleton_is_created_again_after_it_was_released()
    {
        Row first = Singleton<Row>.Instance;
        Assert.Same(first, Singleton<Row>.Instance);
        Singleton<Row>.Depose();
        Assert.NotSame(first, Singleton<Row>.Instance);
    }
}
