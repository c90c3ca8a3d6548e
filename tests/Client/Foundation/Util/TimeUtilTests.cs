using System;
using Game;
using Xunit;

namespace Zorva.Tests;

public class TimeUtilTests
{
    [Fact]
    public void File_names_carry_the_time_with_every_part_padded() =>
        Assert.Equal("2018-03-07_09-05-01", TimeUtil.GetDateString(new DateTime(2018, 3, 7, 9, 5, 1)));

    [Fact]
    public void A_difference_survives_the_wrap_of_the_32_bit_clock()
    {
        Assert.Equal(0u, TimeUtil.GetTimeMillisecondTrunck(4294967000, 200));
        Assert.Equal(2u, TimeUtil.GetTimeMillisecondTrunck(4294967000, 20000));
        Assert.Equal(-3, TimeUtil.GetTimeMillisecond(35000, 0));
        Assert.Equal(uint.MaxValue, TimeUtil.GetTimeMilliSecondI());
    }

    [Fact]
    public void A_watch_that_never_ran_shows_nothing()
    {
        Assert.Equal(0, TimeUtil.EndWatchRender5());
        TimeUtil.BeginWatchLogic5();
        Assert.InRange(TimeUtil.EndWatchLogic5(), 0.000001, 1000);
    }
}
