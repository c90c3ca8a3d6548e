/*
 * Checks how versions, languages, resolutions and write-once settings are parsed, compared and
 * guarded, without starting the game. Several tests compare references with Same or NotSame
 * instead of values, so they also fix which texts lead to a shared object and which don't.
 */
using System;
using System.Linq;
using System.Threading.Tasks;
using QVEngine;
using Xunit;
using Version = QVEngine.Version;

namespace Zorva.Tests;

public class RevisionTests
{
    [Theory]
    [InlineData("1.2.3", 1, 2, 3)]
    [InlineData(" 1.2.3", 1, 2, 3)]
    [InlineData("1.2", null, null, null)]
    [InlineData("1.2.3.4", null, null, null)]
    [InlineData("1..3", null, null, null)]
    [InlineData("1.-2.3", null, null, null)]
    [InlineData("", null, null, null)]
    public void A_version_consists_of_three_integers(string text, int? major, int? mid, int? min)
    {
        // For a null version each ?. gives null, so one tuple comparison covers both outcomes:
        // "1.2" must give (null, null, null).
        Version? version = Version.FromString(text);
        Assert.Equal((major, mid, min), (version?.MajorVersion, version?.MidVersion, version?.MinVersion));
    }

    [Fact]
    public void Only_the_version_0_0_0_counts_as_empty()
    {
        Assert.Same(Version.Empty, Version.FromString("0.0.0"));
        // This result must be neither null nor empty, although its numbers are all zero: the extra
        // leading zero makes the difference.
        Assert.False(Version.IsNullOrEmpty(Version.FromString("00.0.0")));
        Assert.Null(Version.FromInt(-1, 0, 0));
    }

    [Fact]
    public void Threads_that_parse_the_same_version_get_the_same_object()
    {
        Version?[] found = new Version?[200];
        // Integer division maps the 200 indexes to 0 through 3, so 50 iterations compete for each
        // of the versions 77.0.1 to 77.3.1.
        Parallel.For(0, found.Length, i => found[i] = Version.FromString($"77.{i / 50}.1"));
        Assert.Equal(4, found.Distinct().Count());
    }

    [Fact]
    public void Versions_are_compared_number_by_number()
    {
        // A comparison as text would put "1.10.0" before "1.9.9".
        Assert.True(Version.FromString("1.10.0")! > Version.FromString("1.9.9")!);
        Assert.True(Version.FromString("1.99.99")! < Version.FromString("2.0.0")!);
        Version one = Version.FromString("1.0.0")!, other = Version.FromString("01.0.0")!;
        Assert.False(one < other || one > other);
        Assert.True(one <= other && one >= other);
    }

    [Fact]
    public void Unknown_languages_are_rejected()
    {
        Assert.Same(Language.Invariant, Language.FromString("Invariant"));
        Assert.Same(Language.FromString("fr_FR"), Language.FromString("fr_FR"));
        Assert.Null(Language.FromString("fr_fr"));
        Assert.Null(Language.FromString("xx_XX"));
    }

    [Fact]
    public void The_longer_side_of_a_resolution_always_counts_as_its_width()
    {
        QvResolution upright = QvResolution.FromString("720.1280")!;
        // The diagonal is truncated: the root of 1280² + 720² is about 1468.6.
        Assert.Equal((1280, 720, 1468), (upright.Width, upright.Height, upright.Diagonal));
        Assert.NotSame(QvResolution.FromString("1280.720"), upright);
        Assert.Same(QvResolution.Autofit, QvResolution.FromString("1920.1080"));
        // Swapped sides give the same width and height as "1920.1080", but they don't count as
        // autofit.
        Assert.False(QvResolution.IsAutofit(QvResolution.FromString("1080.1920")));
        // One negative side resets both sides to 0 and the ratio to 1.
        Assert.Equal((0, 0, 1f), (new QvResolution(-1, 5).Width, new QvResolution(-1, 5).Height, new QvResolution(-1, 5).Radio));
    }

    [Fact]
    public void A_write_once_setting_can_be_changed_only_once()
    {
        WriteOnce<bool> withDefault = new(true);
        Assert.True(withDefault);
        // The default value doesn't use up the single write.
        withDefault.Value = false;
        Assert.False(withDefault);
        Assert.Throws<InvalidOperationException>(() => withDefault.Value = true);

        WriteOnce<bool> without = new();
        Assert.Equal("", without.ToString());
        Assert.Throws<InvalidOperationException>(() => without.Value);
        without.Value = true;
        Assert.Equal("True", without.ToString());
    }
}
