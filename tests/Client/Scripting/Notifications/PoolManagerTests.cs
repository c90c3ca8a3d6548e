/*
 * Tests the life cycle of pooled dictionaries: retrieve, return, retrieve again. The tests compare
 * object identity to tell a reused dictionary from a new one.
 */
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class PoolManagerTests
{
    [Fact]
    public void A_returned_dictionary_is_emptied_and_reused_unless_a_receiver_keeps_it()
    {
        var pools = new PoolManager();
        pools.Init();
        ObjectDictionary used = pools.RetrieveObjectDictionary();
        used.SetValue("hp", 5);
        pools.ReturnObjectDictionary(used);
        // Returning it twice must not store it twice, or two users would later share one
        // dictionary.
        pools.ReturnObjectDictionary(used);
        // The content survives the return and is only gone after the next retrieval.
        Assert.Single(used);
        Assert.Same(used, pools.RetrieveObjectDictionary());
        Assert.Empty(used);
        Assert.NotSame(used, pools.RetrieveObjectDictionary());

        // This key marks a dictionary that a receiver wants to keep, so returning it has no
        // effect.
        used.SetValue(PoolManager.DONOT_POOL, true);
        pools.ReturnObjectDictionary(used);
        Assert.NotSame(used, pools.RetrieveObjectDictionary());
    }

    [Fact]
    public void After_the_pools_are_destroyed_every_retrieved_dictionary_is_new()
    {
        var pools = new PoolManager();
        pools.Init();
        StringIntDictionary used = pools.RetrieveStrIntDictionary();
        pools.Destroy();
        pools.ReturnStrIntDictionary(used);
        Assert.NotSame(used, pools.RetrieveStrIntDictionary());
    }
}
