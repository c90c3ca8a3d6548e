/*
 * Checks which post effects a camera gets and how they process a picture. The effects are added to
 * the camera's object and a frame is run to initialize them. View(camera).Finish then applies them
 * to a picture without a real display. NullBackend calls Copied for each copy between textures, so
 * the tests can count the copies or list their passes.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class PostEffectTests : IDisposable
{
    private readonly FrameworkRun _run = new(develops: true);
    /// <summary>
    /// Initializers run in the order of the fields, so the engine of _run exists before this object
    /// is added to it.
    /// </summary>
    private readonly Camera _camera = new SceneObject("Camera").Add<Camera>();

    public void Dispose() => _run.Dispose();

    private NullBackend Backend => (NullBackend)_run.Loop.Backend;

    [Theory]
    [InlineData("OpenGL ES 2.0", false)]
    [InlineData("OpenGL ES 3.2 Mesa", true)]
    [InlineData("4.5 (Core Profile) Mesa", true)]
    [InlineData("Metal", true)]
    public void Bloom_is_available_on_all_devices_except_old_phones(string version, bool hasBloom)
    {
        // The version must be set before the frame in which the controller initializes itself and
        // decides whether to create the bloom.
        Backend.Graphics = new() { Version = version };
        PostEffectController controller = _camera.Owner.Add<PostEffectController>();
        _run.Frames(1);
        Assert.Equal((true, hasBloom, null, null), (controller.isInited, controller.p_bloom != null, controller.p_antialiasing, controller.p_hdr));
        // Even where bloom is available, it stays off until it is requested. Without bloom, the
        // value is null, which also passes.
        Assert.NotEqual(true, controller.p_bloom?.Enabled);
    }

    [Fact]
    public void Bloom_is_blurred_at_four_sizes_and_added_to_the_rendered_frame()
    {
        PostEffectController controller = _camera.Owner.Add<PostEffectController>();
        _run.Frames(1);
        PostBloom bloom = controller.p_bloom!;
        (bloom.blurTimes, bloom.blurRadius, bloom.blurScale, bloom.bloomScales) = (3, 1, 1.2f, [0.25f, 0.25f, 0.25f, 0.25f]);
        controller.EnablePostEffect_Bloom(true);
        _run.Frames(1);

        List<string> copies = [];
        // Each line contains the widths of source and target and the pass. Blurring adds its
        // radius, and adding the glow adds the glow's width and scale.
        Backend.Copied = (picture, target, material, pass) => copies.Add(
            $"{picture.Width} {target?.Width} {pass}{(pass == 1 ? $" radius {material!.GetFloat("_BlurRadius")}" : pass == 2 ? $" glow {material!.GetTexture("_Bloom")!.Width} {material.GetFloat("_BloomScale")}" : "")}");
        RenderTexture picture = RenderTexture.Take(1334, 750);
        View(_camera).Finish(picture);

        Assert.Equal(
        [
            "1334 333 0", "333 333 1 radius 1", "333 333 1 radius 2", "333 333 1 radius 3", "333 333 2 glow 333 0.25",
            "333 166 -1", "166 166 1 radius 1", "166 166 1 radius 2", "166 166 1 radius 3", "333 333 2 glow 166 0.25",
        ], copies.Take(10));
        // Each of the four sizes takes five copies: one to shrink, three to blur and one to add
        // the glow. With the last copy, this makes 4 * 5 + 1 = 21. That copy has no target
        // texture, so its width is blank. The sizes start at 1334 / 4 = 333 and continue with 333
        // / 2 = 166.
        Assert.Equal((21, "1334  2 glow 333 1.2"), (copies.Count, copies[^1]));
    }

    [Fact]
    public void Bloom_is_disabled_if_its_shader_is_missing()
    {
        // The effect is added without a controller, so nothing gives it a shader.
        PostBloom glow = _camera.Owner.Add<PostBloom>();
        _run.Frames(2);
        Assert.False(glow.Enabled);
        Assert.All(glow.blurTextures, Assert.Null);
    }

    [Fact]
    public void Post_effects_are_applied_one_after_the_other_if_they_are_enabled()
    {
        Pass first = _camera.Owner.Add<Pass>(), off = _camera.Owner.Add<Pass>(), last = _camera.Owner.Add<Pass>();
        off.Enabled = false;
        _run.Frames(1);
        RenderTexture picture = RenderTexture.Take(100, 50);
        View(_camera).Finish(picture);
        Assert.Same(picture, first.Image);
        // The output of the first effect is the input of the last, so the disabled one between
        // them is skipped. The last has no target texture, because its result is the final
        // picture.
        Assert.Same(first.Target, last.Image);
        Assert.Equal((null, null), (last.Target, off.Image));
    }

    [Fact]
    public void Antialiasing_uses_the_selected_mode()
    {
        List<(string?, int)> copies = [];
        Backend.Copied = (_, _, material, pass) => copies.Add((material?.Shader?.Title, pass));
        PostAntiAliasing effect = _camera.Owner.Add<PostAntiAliasing>();
        (effect.shader_FXAA1PresetA, effect.shader_FXAA2) = (new("fast", "vec4 Pass0() {}"), new("for surfaces", "vec4 Surface() {}"));
        _run.Frames(1);
        View(_camera).Finish(RenderTexture.Take(100, 50));
        Assert.Equal([("fast", 0)], copies);

        using LogLines log = new();
        // Setting the mode checks its shader at once, without a frame. This shader has a Surface
        // function but no Pass0, so it can't be used for a copy and the effect turns itself off.
        effect.mode = AntiAliasingMode.FXAA2;
        Assert.Equal((false, false), (effect.isSupported, effect.Enabled));
        Assert.Contains(log, line => line.StartsWith("The shader for surfaces on effect", StringComparison.Ordinal));
    }

    [Fact]
    public void A_screen_can_show_a_blurred_copy_of_a_texture()
    {
        int copies = 0;
        Backend.Copied = (_, _, _, _) => copies++;
        TextureBlur blur = _camera.Owner.Add<TextureBlur>();
        (blur.blur_radius, blur.blur_times) = (3, 6);
        Picture shown = _camera.Owner.Add<Picture>();
        Texture source = new(2, 1, new byte[8]);
        blur.Blur(source, shown);
        // Without a shader, nothing may be shown, not even the unblurred source.
        Assert.Null(shown.MainTexture);

        blur.shader_blur = new("blur", "vec4 Pass0() {}");
        blur.Blur(source, shown);
        // Six blur passes and one more copy make 7. The result keeps the source's size of 2 x 1.
        Assert.Equal((7, 2, 1, 3f), (copies, shown.MainTexture!.Width, shown.MainTexture.Height, blur.mat_blur!.GetFloat("_BlurRadius")));
    }

    /// <summary>
    /// Collects the visible objects as for a rendered frame. Single fails unless the camera
    /// produces exactly one view.
    /// </summary>
    private static View View(Camera camera)
    {
        FrameList frame = new();
        frame.Collect(World.Current.Visible, camera);
        return frame.Views.Single();
    }

    /// <summary>
    /// Records what it is given and copies nothing, so a test can follow how pictures are passed
    /// from effect to effect.
    /// </summary>
    private sealed class Pass : ImageEffect
    {
        public Texture? Image;
        public RenderTexture? Target;

        protected internal override void OnImage(RenderTexture image, RenderTexture? target) => (Image, Target) = (image, target);
    }
}
