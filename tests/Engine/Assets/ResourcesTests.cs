/*
 * Tests how Resources finds, caches, unloads and replaces assets. Each test puts a small
 * ContentFolder in place first, and its disposal resets the source. Finished turns an asynchronous
 * request into a plain result, so that both ways of loading can be compared.
 */
using System;
using System.Linq;
using System.Runtime.CompilerServices;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class ResourcesTests
{
    /// <summary>
    /// One file is inside the folder Resources and one outside. The tests name the first without
    /// that folder.
    /// </summary>
    private static readonly (string, string)[] s_files =
    [
        ("Resources/Version/Release_AppVersion.txt", "1.2.3"),
        ("Config/a.bytes", "table"),
    ];

    [Theory]
    [InlineData("Version/Release_AppVersion", "1.2.3")]
    [InlineData("Version/Release_AppVersion.txt", "1.2.3")]
    [InlineData("Config/a.bytes", "table")]
    [InlineData("config/a.bytes", null)]
    [InlineData("Config/A", null)]
    [InlineData("Config", null)]
    [InlineData("", null)]
    public void An_asset_is_found_by_its_exact_name_with_or_without_file_extension(string name, string? text)
    {
        using ContentFolder content = new(s_files);
        Assert.Equal(text, Resources.Load<TextAsset>(name)?.Text);
        Assert.Equal(text, (Finished(Resources.LoadAsync(name)) as TextAsset)?.Text);
    }

    [Fact]
    public void An_asset_of_the_wrong_type_counts_as_missing()
    {
        using ContentFolder content = new(s_files);
        Assert.Null(Resources.Load<SceneObject>("Config/a.bytes"));
    }

    [Fact]
    public void Loading_an_asset_again_returns_the_same_object_until_it_is_destroyed()
    {
        using ContentFolder content = new(s_files);
        TextAsset first = Resources.Load<TextAsset>("Config/a")!;
        // The names with and without extension must lead to the same cached object.
        Assert.Same(first, Resources.Load<TextAsset>("Config/a.bytes"));
        Assert.Same(first, Finished(Resources.LoadAsync("Config/a")));
        first.Destroy();
        Assert.NotSame(first, Resources.Load<TextAsset>("Config/a"));
    }

    [Fact]
    public void Changing_the_returned_bytes_of_an_asset_does_not_change_the_asset()
    {
        using ContentFolder content = new(s_files);
        TextAsset script = Resources.Load<TextAsset>("Config/a")!;
        // Each access to Bytes has to return a new copy, or this write would change the asset.
        script.Bytes[0] = 0;
        Assert.Equal("table"u8, script.Bytes);
    }

    [Fact]
    public void Unloading_frees_only_unused_assets()
    {
        using ContentFolder content = new(s_files);
        TextAsset used = Resources.Load<TextAsset>("Config/a")!;
        WeakReference unused = Load("Version/Release_AppVersion");
        // Has to come before the collection, because the cache would otherwise keep the asset
        // alive.
        Resources.UnloadUnused();
        GC.Collect();
        Assert.False(unused.IsAlive);
        // This use after the collection also keeps the asset referenced until here, so it counts
        // as used.
        Assert.Same(used, Resources.Load<TextAsset>("Config/a"));
        Assert.Contains(used, Resources.InMemory<TextAsset>());

        // Without inlining, the strong reference ends with this method's stack frame. Inside the
        // test, it could survive until the collection and keep the asset alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Load(string name) => new(Resources.Load<TextAsset>(name));
    }

    [Fact]
    public void Missing_models_are_only_replaced_if_placeholders_are_enabled()
    {
        using ContentFolder content = new(s_files);
        Assert.Null(Resources.Load<SceneObject>("Prefab/Character/R1.prefab"));
        Resources.Placeholders = true;
        try
        {
            SceneObject role = Resources.Load<SceneObject>("Prefab/Character/R1.prefab")!;
            Assert.Equal(["View", "Effect_001"], role.Transform.Children.Select(child => child.Name));
            // Placeholders replace models, but a missing text asset is still null.
            Assert.Null(Resources.Load<TextAsset>("Config/missing.bytes"));
        }
        finally
        {
            // The setting is static and would otherwise affect later tests.
            Resources.Placeholders = false;
        }
    }

    /// <summary>
    /// Polls until the request is done. This thread doesn't step an engine loop meanwhile, so
    /// loading must finish without one. After the time limit, the test fails instead of hanging.
    /// </summary>
    private static EngineObject? Finished(AssetRequest request)
    {
        Assert.True(System.Threading.SpinWait.SpinUntil(() => request.IsDone, Patience.Milliseconds), "The asset doesn't load.");
        return request.Result;
    }
}
