using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class PoolManagerTests
{
    [Fact]
    public void A_dictionary_comes_back_empty_unless_somebody_keeps_it()
    {
        var pools = new PoolManager();
        pools.Init();
        ObjectDictionary used = pools.RetrieveObjectDictionary();
        used.SetValue("hp", 5);
        pools.ReturnObjectDictionary(used);
        pools.ReturnObjectDictionary(used);
        Assert.Single(used);
        Assert.Same(used, pools.RetrieveObjectDictionary());
        Assert.Empty(used);
        Assert.NotSame(used, pools.RetrieveObjectDictionary());

        used.SetValue(PoolManager.DONOT_POOL, true);
        pools.ReturnObjectDictionary(used);
        Assert.NotSame(used, pools.RetrieveObjectDictionary());
    }

    [Fact]
    public void Without_pools_dictionaries_are_new_and_returned_ones_dropped()
    {
        var pools = new PoolManager();
        pools.Init();
        StringIntDictionary used = pools.RetrieveStrIntDictionary();
        pools.Destroy();
        pools.ReturnStrIntDictionary(used);
        Assert.NotSame(used, pools.RetrieveStrIntDictionary());
    }
}
