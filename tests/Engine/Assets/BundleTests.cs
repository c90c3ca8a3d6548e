/*
 * Checks how bundles load from the bytes of a ZIP file, what unloading does to their assets, and
 * how damaged data is handled. ContentFolder.Zip supplies valid archives, which one test then
 * alters.
 */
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
    public void Assets_stay_loaded_when_their_bundle_is_unloaded_unless_requested_otherwise(bool andLoadedObjects)
    {
        using ContentFolder content = new(("Resources/LuaScript/Launcher.lua.bytes", "print(1)"));
        Bundle bundle = Bundle.FromBytes(content.Zip())!;
        Assert.Equal([Path], bundle.AssetNames);
        TextAsset script = Assert.IsType<TextAsset>(bundle.Load(Path));
        Assert.Equal("print(1)", script.Text);
        bundle.Unload(andLoadedObjects);
        Assert.Equal(andLoadedObjects, script.IsDestroyed);
        // Whatever happens to loaded objects, an unloaded bundle provides no more assets.
        Assert.Null(bundle.Load(Path));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no zip file")]
    public void Invalid_data_is_not_loaded_as_a_bundle(string bytes) => Assert.Null(Bundle.FromBytes(System.Text.Encoding.UTF8.GetBytes(bytes)));

    [Fact]
    public void A_bundle_that_claims_a_huge_file_size_cannot_exhaust_the_memory()
    {
        using ContentFolder content = new(("a.txt", "text"));
        byte[] zip = content.Zip();
        // A ZIP file stores the length of each file twice. Only the one in the central directory, at the end, counts.
        int head = zip.AsSpan().LastIndexOf("PK\x01\x02"u8);
        // The uncompressed size is 24 bytes after the start of a central directory entry. The
        // archive has one file, so the last signature belongs to it.
        BinaryPrimitives.WriteInt32LittleEndian(zip.AsSpan(head + 24), 2_000_000_000);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(Bundle.FromBytes(zip)!.Load("Assets/Zorva/a.txt"));
        // Loading must fail before a buffer of the claimed two billion bytes is allocated.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }
}
