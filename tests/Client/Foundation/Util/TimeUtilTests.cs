/*
 * Checks date formatting, time differences and stopwatches of TimeUtil against fixed values.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

public class TimeUtilTests
{
    [Fact]
    public void Timestamps_in_file_names_are_padded_with_zeros() =>
        Assert.Equal("2018-03-07_09-05-01", TimeUtil.GetDateString(new DateTime(2018, 3, 7, 9, 5, 1)));

    [Fact]
    public void Time_differences_can_be_calculated_when_the_32_bit_clock_wraps_around()
    {
        // The counter wraps at 4294967296, so 200 lies 496 units after the start and 20000 lies
        // 20296 units after it. Whole ten-thousands are counted, which gives 0 and 2.
        Assert.Equal(0u, TimeUtil.GetTimeMillisecondTrunck(4294967000, 200));
        Assert.Equal(2u, TimeUtil.GetTimeMillisecondTrunck(4294967000, 20000));
        // -35000 / 10000 is cut towards zero, not rounded down to -4.
        Assert.Equal(-3, TimeUtil.GetTimeMillisecond(35000, 0));
        Assert.Equal(uint.MaxValue, TimeUtil.GetTimeMilliSecondI());
    }

    [Fact]
    public void A_stopwatch_that_was_never_started_shows_zero()
    {
        Assert.Equal(0, TimeUtil.EndWatchRender5());
        TimeUtil.BeginWatchLogic5();
        Assert.InRange(TimeUtil.EndWatchLogic5(), 0.000001, 1000);
    }
}
