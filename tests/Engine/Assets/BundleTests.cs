using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class BundleTests
{
    private const string Path = "Assets/Zorva/Resources/LuaScript/Launcher.lua.bytes";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_taken_out_of_a_bundle_outlives_it_unless_told_otherwise(bool andLoadedObjects)
    {
        using ContentFolder content = new(("Resources/LuaScript/Launcher.lua.bytes", "print(1)"));
        Bundle bundle = Bundle.FromBytes(content.Zip())!;
        Assert.Equal([Path], bundle.AssetNames);
        TextAsset script = Assert.IsType<TextAsset>(bundle.Load(Path));
        Assert.Equal("print(1)", script.Text);
        bundle.Unload(andLoadedObjects);
        Assert.Equal(andLoadedObjects, script.IsDestroyed);
        Assert.Null(bundle.Load(Path));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no zip file")]
    public void Bytes_that_are_no_bundle_give_none(string bytes) => Assert.Null(Bundle.FromBytes(System.Text.Encoding.UTF8.GetBytes(bytes)));
}
