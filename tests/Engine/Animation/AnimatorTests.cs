/*
 * Tests how animators choose states, move nodes, blend and load from text files. Most tests build
 * an object with an Animator, advance time in fixed steps through the engine loop or directly with
 * Advance, and compare the state's name and the pose with values that can be calculated by hand.
 * Role supplies a character with four states, Clip its simple motions, and Height reads the
 * resulting pose. The tests of files write clips and controllers to a ContentFolder and load them
 * through Resources.
 */
using System;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class AnimatorTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// Moves the node Body evenly from 0 to the given height over the clip's length. For example,
    /// Clip(0.5f, 2) reaches height 1 after 0.25 seconds.
    /// </summary>
    private static AnimationClip Clip(float length, float height, WrapMode wrap = WrapMode.Default) => new()
    {
        Length = length,
        Wrap = wrap,
        Motions = [new("Body") { At = new Track(new TrackKey(0, default), new TrackKey(length, new Vector4(0, height, 0, 0), Ease.Steady)) }],
    };

    /// <summary>A role that stands, runs, jumps on a trigger and stays down after a fall.</summary>
    private static Animator Role()
    {
        SceneObject role = new("Role");
        // Body is a grandchild of the role and starts at height 10, so the tests also show that
        // the clip finds a deeper node and adds its motion to the node's own position.
        new SceneObject("Body", new SceneObject("View", role)).Transform.LocalPosition = new Vector3(0, 10, 0);
        Animator animator = role.Add<Animator>();
        animator.Controller = new(new AnimatorLayer(
            new("Idle", Clip(1, 0, WrapMode.Loop)),
            new("Run", Clip(1, 1, WrapMode.Loop)),
            new("Jump", Clip(0.5f, 2)),
            new("Fall", Clip(0.5f, -3)) { Holds = true })
        {
            // The order matters: Run applies while Move is 2, and Idle, which has no condition, is
            // the fallback. With Idle first, Run could not be selected.
            Rest = [new("Run", "Move", 2), new("Idle")],
        })
        {
            Parameters = [new("Move", AnimatorParameterKind.Int), new("Jump", AnimatorParameterKind.Trigger)],
        };
        return animator;
    }

    /// <summary>
    /// Subtracts the height that Role gives the body, which leaves the part that comes from the
    /// animation.
    /// </summary>
    private static float Height(Animator animator) => animator.Owner.FindDeep("Body", true)!.Transform.LocalPosition.Y - 10;

    [Fact]
    public void An_animator_plays_the_animation_that_its_parameters_select()
    {
        Animator role = Role();
        _loop.Step(0.1f);
        Assert.Equal("Idle", role.State()!.Name);
        role.SetInt("Move", 2);
        _loop.Step(0.1f);
        Assert.Equal("Run", role.State()!.Name);

        role.SetTrigger("Jump");
        _loop.Step(0.1f);
        Assert.Equal("Jump", role.State()!.Name);
        // The previous step only started the jump, at time 0. Now 0.25 of its 0.5 seconds have
        // passed, so the body is halfway to height 2.
        _loop.Step(0.25f);
        Assert.Equal(1, Height(role), 0.001);
        // In total 0.55 seconds exceed the jump's length of 0.5. Move is still 2, so the role
        // returns to Run and not to Idle.
        _loop.Step(0.3f);
        Assert.Equal("Run", role.State()!.Name);

        // Fall holds its end. Even after two seconds and with a trigger set, the role must neither
        // jump nor return to Run, and the body stays at -3.
        role.Play("Fall", 0, 0);
        role.SetTrigger("Jump");
        for (int i = 0; i < 20; i++) _loop.Step(0.1f);
        Assert.Equal(("Fall", -3f), (role.State()!.Name, Height(role)));
    }

    [Fact]
    public void Reset_triggers_and_unknown_names_do_not_change_the_animation()
    {
        Animator role = Role();
        role.SetTrigger("Jump");
        role.ResetTrigger("Jump");
        // The controller has no parameter Fly, no state Swim and no layer 7. These calls must have
        // no effect, and reading the unknown parameter gives 0.
        role.SetTrigger("Fly");
        role.Play("Swim", 0, 0);
        role.Play("Run", 7, 0);
        _loop.Step(0.1f);
        Assert.Equal(("Idle", 0), (role.State()!.Name, role.GetInt("Fly")));
    }

    /// <summary>
    /// The time is a fraction of the clip's length, not seconds. Values above 1 are kept, while NaN
    /// and infinity become 0.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(2.25f, 2.25f)]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    public void Playing_the_current_animation_again_does_not_restart_it(float time, float expected)
    {
        Animator role = Role();
        role.Play("Jump", 0, time);
        Assert.Equal(("Jump", expected), (role.State()!.Name, role.Time()));
        // Without a time, Play leaves a state that is already playing where it is.
        role.Play("Jump");
        Assert.Equal(expected, role.Time());
    }

    [Fact]
    public void A_disabled_animator_changes_the_pose_only_when_it_is_advanced_explicitly()
    {
        Animator role = Role();
        role.Enabled = false;
        // Half of the clip's 0.5 seconds is 0.25 seconds, where the height is 1. The pose must not
        // show it yet.
        role.Play("Jump", 0, 0.5f);
        _loop.Step(0.1f);
        Assert.Equal(0, Height(role));
        // Advancing by 0 applies the pose without moving the time.
        role.Advance(0);
        Assert.Equal(1, Height(role), 0.001);
    }

    [Fact]
    public void Hiding_a_role_restarts_its_animation_but_keeps_the_parameters()
    {
        Animator role = Role();
        role.Play("Fall", 0, 1);
        _loop.Step(0.1f);
        role.SetInt("Move", 2);
        // Hiding ends even Fall, which otherwise holds. The hidden role is in Idle at time 0
        // although Move is 2. The parameter takes effect in the first step after the role is
        // active again.
        role.Owner.Active = false;
        _loop.Step(1);
        Assert.Equal(("Idle", 0f), (role.State()!.Name, role.Time()));
        role.Owner.Active = true;
        _loop.Step(0.1f);
        Assert.Equal("Run", role.State()!.Name);
    }

    [Fact]
    public void Consecutive_animations_and_weighted_layers_are_blended()
    {
        SceneObject o = new("Lamp");
        Animator animator = o.Add<Animator>();
        // The node "." is the animator's own object. A single keyframe gives a constant height, so
        // changes of the height come from blending alone.
        NodeMotion Move(float height) => new(".") { At = new Track(new TrackKey(0, new Vector4(0, height, 0, 0))) };
        animator.Controller = new(
            new AnimatorLayer(new("Low", new AnimationClip { Length = 1, Motions = [Move(0)] }), new("High", new AnimationClip { Length = 1, Motions = [Move(4)] }) { Blend = 0.4f }),
            new AnimatorLayer(new("None", new AnimationClip { Length = 1 }), new("Sunk", new AnimationClip { Length = 1, Motions = [Move(-4)] })));
        _loop.Step(0.1f);
        Assert.Equal((0, 0), (o.Transform.LocalPosition.Y, animator.Transition()));
        animator.Play("High");
        // After 0.2 of the blend's 0.4 seconds, the height is halfway between 0 and 4.
        _loop.Step(0.2f);
        Assert.Equal(2, o.Transform.LocalPosition.Y, 0.001);
        Assert.Equal(0.5f, animator.Transition(), 0.001);
        _loop.Step(0.3f);
        Assert.Equal((4, 0), (o.Transform.LocalPosition.Y, animator.Transition()));

        animator.SetWeight(1, 0.25f);
        animator.Play("Sunk", 1);
        _loop.Step(0.1f);
        // The second layer covers the first in proportion to its weight: 4 * 0.75 + (-4) * 0.25 =
        // 2. If it were added instead, the result would be 3.
        Assert.Equal(2, o.Transform.LocalPosition.Y, 0.001);
    }

    [Fact]
    public void Removing_an_animation_controller_undoes_the_changes_of_its_animations()
    {
        using ContentFolder content = new(
            ("Art/Show.clip", """
                length 1
                node .
                  fixed yes
                  at 0 10 0 0, 1 20 0 0 steady
                node Text
                  colour 0 FF0000, 1 0000FF steady
                node Shade
                  alpha 0 0, 1 1 steady
                  active 0 yes, 0.8 no
                """),
            ("Art/Show.controller", "state Show Art/Show.clip"));
        SceneObject o = new("Camera") { Transform = { LocalPosition = new Vector3(5, 5, 5) } };
        Label text = new SceneObject("Text", o).Add<Label>();
        Panel shade = new SceneObject("Shade", o).Add<Panel>();
        o.Add<Animator>().Controller = Resources.Load<AnimatorController>("Art/Show");
        // Halfway through the clip, x is 15 between 10 and 20. Because the motion is fixed, it
        // replaces the position (5, 5, 5) instead of adding to it. The shade remains active until
        // 0.8.
        _loop.Step(0.5f);
        Assert.Equal((new Vector3(15, 0, 0), new Color(0.5f, 0, 0.5f), 0.5f, true), (o.Transform.LocalPosition, text.Color, shade.Alpha, shade.Owner.Active));
        _loop.Step(0.4f);
        Assert.False(shade.Owner.Active);
        // The old values must return at once, without another step, including the activity of the
        // shade that the clip had switched off.
        o.Get<Animator>()!.Controller = null;
        Assert.Equal((new Vector3(5, 5, 5), Color.White, 1f, true), (o.Transform.LocalPosition, text.Color, shade.Alpha, shade.Owner.Active));
    }

    [Fact]
    public void Running_animators_allocate_no_memory()
    {
        Animator[] roles = [Role(), Role()];
        roles[0].SetInt("Move", 2);
        void RunOneSecond()
        {
            for (int i = 0; i < 60; i++)
            {
                // Triggers come every 20 frames, but a jump lasts 30, so some arrive during a
                // jump. The other role keeps running.
                if (i % 20 == 0) roles[1].SetTrigger(Animator.Id("Jump"));
                foreach (Animator role in roles) role.Advance(1 / 60f);
            }
        }
        // The first rounds may allocate, for example when code runs for the first time, so they
        // happen before the measurement. The counter covers this thread alone, which keeps
        // parallel tests out of the result.
        for (int i = 0; i < 50; i++) RunOneSecond();
        long before = GC.GetAllocatedBytesForCurrentThread();
        RunOneSecond();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Animation_controllers_and_clips_load_from_text_files()
    {
        using ContentFolder content = new(
            ("Art/Wave.clip", """
                length 1
                loop yes
                node Hand
                  at 0 0 0 0, 0.5 0 2 0 steady, 1 0 0 0
                  scale 0 1, 1 3
                node .
                  active 0 yes, 0.5 no
                """),
            ("Art/Base.controller", """
                blend 0.2
                bool Glad
                trigger Force_Wave Wave
                rest Wave if Glad
                rest Idle
                state Idle Art/Wave.clip
                state Wave Art/Wave.clip
                """),
            ("Art/Slow.controller", """
                from Art/Base.controller
                state Wave Art/Wave.clip
                  speed 0.5
                  then Idle if Glad 0
                layer
                  state Nothing Art/Wave.clip
                """));
        AnimatorController controller = Resources.Load<AnimatorController>("Art/Slow")!;
        // Slow takes over the states of Base. Its own Wave replaces the one in Base and keeps the
        // second place.
        Assert.Equal(["Idle", "Wave"], controller.Layers[0].States.Select(state => state.Name));
        // The replaced Wave has a blend of 0, not the 0.2 from the blend line of Base. The layer
        // in Slow comes on top of the one from Base, which makes two.
        Assert.Equal((0.5f, 0f, 2), (controller.Layers[0].States[1].Speed, controller.Layers[0].States[1].Blend, controller.Layers.Count));
        Assert.Equal(["Glad", "Force_Wave"], controller.Parameters.Select(parameter => parameter.Name));
        // Four state lines name the same clip, but it must be listed once.
        AnimationClip clip = Assert.Single(controller.Clips);
        // 0.25 is halfway between the keyframes at 0 and 0.5, so y is halfway between 0 and 2.
        Assert.Equal(new Vector4(0, 1, 0, 0), clip.Motions[0].At!.At(0.25f));
        // A single number in the file applies to all components. Halfway from 1 to 3 is 2.
        Assert.Equal(new Vector4(2, 2, 2, 2), clip.Motions[0].Scale!.At(0.5f));
        // Activity isn't interpolated: it changes exactly at the keyframe.
        Assert.Equal((1, 0), (clip.Motions[1].Active!.At(0.49f).X, clip.Motions[1].Active!.At(0.5f).X));
    }

    /// <summary>
    /// Messages start with the file and, if a certain line is wrong, its number counted from 1. In
    /// the first case, the 0 is the keyframe's time, so just two of three numbers follow.
    /// </summary>
    [Theory]
    [InlineData("Art/A.clip", "length 1\nnode Hand\n  at 0 1 2", "Art/A.clip:3: at needs 3 numbers")]
    [InlineData("Art/A.clip", "length 1\nnode Hand\n  at 1 0 0 0, 0 0 0 0", "Art/A.clip:3: Keyframe 2 is earlier")]
    [InlineData("Art/A.clip", "loop yes", "Art/A.clip: a clip needs a line \"length SECONDS\"")]
    [InlineData("Art/A.controller", "state Idle Art/Still.clip\n  then Run", "Art/A.controller:2: this layer has no state \"Run\"")]
    [InlineData("Art/A.controller", "rest Idle if Glad\nstate Idle Art/Still.clip", "Art/A.controller:1: unknown parameter \"Glad\"")]
    public void An_error_in_an_animation_file_is_reported_with_its_location(string file, string text, string message)
    {
        using ContentFolder content = new((file, text), ("Art/Still.clip", "length 1"));
        using LogLines log = new();
        // A faulty file gives null and a log line instead of an exception.
        Assert.Null(Resources.Load<EngineObject>(file));
        Assert.Contains(log, line => line.Contains(message, StringComparison.Ordinal));
    }
}
