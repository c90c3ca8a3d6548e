using System;
using System.Collections.Generic;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class FrameTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    private static readonly List<string> s_calls = [];

    public FrameTests() => s_calls.Clear();

    public void Dispose() => _loop.Dispose();

    private sealed class Recorder : Behaviour
    {
        public Recorder? Friend;

        protected internal override void OnCreate() => s_calls.Add($"create {Name}");
        protected internal override void OnEnable() => s_calls.Add($"enable {Name}");
        protected internal override void OnStart() => s_calls.Add($"start {Name}");
        protected internal override void OnFixedUpdate() => s_calls.Add($"fixed {Name}");
        protected internal override void OnUpdate() => s_calls.Add($"update {Name}");
        protected internal override void OnLateUpdate() => s_calls.Add($"late {Name}");
        protected internal override void OnDisable() => s_calls.Add($"disable {Name}");
        protected internal override void OnDestroy() => s_calls.Add($"destroy {Name}");
    }

    [Fact]
    public void The_hooks_of_a_component_run_in_their_order()
    {
        SceneObject a = new("a");
        Recorder recorder = a.Add<Recorder>();
        _loop.Step(0.02f);
        a.Destroy();
        _loop.Step(0.02f);

        Assert.Equal(["create a", "enable a", "start a", "fixed a", "update a", "late a", "disable a", "destroy a"], s_calls);
        Assert.False(recorder.Exists());
        Assert.False(a.Exists());
    }

    [Fact]
    public void A_copy_of_a_template_is_complete_and_leads_to_itself()
    {
        SceneObject template = SceneObject.NewTemplate("role");
        SceneObject view = new("View", template) { Active = false };
        template.Add<Recorder>().Friend = view.Add<Recorder>();
        Assert.Empty(s_calls);
        Assert.Null(Scene.FindAny("View"));

        SceneObject copy = template.Copy();

        Assert.Equal(["create role", "create View", "enable role"], s_calls);
        Assert.Same(copy.Child("View")!.Get<Recorder>(), copy.Get<Recorder>()!.Friend);
        Assert.Same(copy, Scene.Find("role"));
        Assert.Null(Scene.Find("View"));
        Assert.NotNull(Scene.FindAny("View"));
    }
}
