using System;
using System.Buffers.Binary;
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

    [Fact]
    public void A_file_that_claims_more_than_its_bundle_can_hold_takes_no_memory()
    {
        using ContentFolder content = new(("a.txt", "text"));
        byte[] zip = content.Zip();
        // Both heads tell the length of the file; the directory at the end counts.
        int head = zip.AsSpan().LastIndexOf("PK\x01\x02"u8);
        BinaryPrimitives.WriteInt32LittleEndian(zip.AsSpan(head + 24), 2_000_000_000);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(Bundle.FromBytes(zip)!.Load("Assets/Zorva/a.txt"));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }
}
