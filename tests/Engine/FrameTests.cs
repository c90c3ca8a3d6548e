/*
 * Drives an EngineLoop on a NullBackend frame by frame and checks which hooks and modules run and
 * in what order. Recorder components and Module instances write lines to the shared list s_calls,
 * which a test then compares with the expected sequence. The Then callback of a Recorder lets a
 * test act from inside a hook, for example to destroy objects or to throw. Input is queued in the
 * backend first and takes effect when Step or Run processes the next frame. Further tests cover
 * logging, loading and memory use.
 */
using System;
using System.Collections.Generic;
using System.Threading;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class FrameTests : IDisposable
{
    /// <summary>
    /// The list is static because Add&lt;Recorder&gt;() creates the component without arguments, so
    /// a Recorder can't be handed a list of its own. xUnit runs the tests of one class one after
    /// another, and the constructor empties the list for each of them.
    /// </summary>
    private static readonly List<string> s_calls = [];
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;

    public FrameTests()
    {
        _loop = new(_backend, new EngineOptions());
        s_calls.Clear();
    }

    public void Dispose() => _loop.Dispose();

    private class Recorder : Behaviour
    {
        /// <summary>
        /// Runs after the hook was written to s_calls, so a hook that throws here is still
        /// recorded.
        /// </summary>
        public Action<string>? Then;

        protected internal override void OnCreate() => Call("create");
        protected internal override void OnEnable() => Call("enable");
        protected internal override void OnStart() => Call("start");
        protected internal override void OnFixedUpdate() => Call("fixed");
        protected internal override void OnUpdate() => Call("update");
        protected internal override void OnLateUpdate() => Call("late");
        protected internal override void OnDisable() => Call("disable");
        protected internal override void OnDestroy() => Call("destroy");
        protected internal override void OnPause() => Call("pause");
        protected internal override void OnFocus() => Call("focus");
        protected internal override void OnQuit() => Call("quit");

        private void Call(string hook)
        {
            s_calls.Add($"{hook} {Name}");
            Then?.Invoke(hook);
        }
    }

    private sealed class Module(ModulePhase phase) : IFrameModule
    {
        public ModulePhase Phase => phase;

        public void Run(float delta) => s_calls.Add(phase.ToString());
    }

    private static Recorder Add(string name, SceneObject? parent = null) => new SceneObject(name, parent).Add<Recorder>();

    [Fact]
    public void The_phases_of_a_frame_run_in_a_fixed_order()
    {
        _loop.Modules.Add(new Module(ModulePhase.Particles));
        _loop.Modules.Add(new Module(ModulePhase.Animation));
        // Step leaves out the Widgets phase, so this module is missing from the expected calls.
        // Run does include it, as the test with the closing window shows. Animation and Particles
        // are added in reverse to prove that the phase decides the order.
        _loop.Modules.Add(new Module(ModulePhase.Widgets));
        Recorder a = Add("a");
        IEnumerator<Wait?> Routine()
        {
            yield return null;
            s_calls.Add("routine");
            // This wait resumes after the late update of the same frame, while the null above
            // resumes between the update and the Animation phase.
            yield return Wait.EndOfFrame;
            s_calls.Add("end of frame");
        }
        a.Run(Routine());
        // A fixed update covers 0.02 seconds, so 0.04 seconds yield the two "fixed a" entries.
        _loop.Step(0.04f);
        a.Owner.Destroy();
        Assert.Equal([
            "create a", "enable a", "start a", "fixed a", "fixed a", "update a", "routine", "Animation", "Particles", "late a",
            "end of frame", "disable a", "destroy a"], s_calls);
    }

    [Fact]
    public void A_component_that_is_added_during_an_update_starts_before_the_late_update()
    {
        Recorder a = Add("a");
        a.Then = hook =>
        {
            // The new Recorder has no Then callback and only one frame is run, so exactly one "b"
            // is added. It misses the update that is in progress but is started in time for the
            // late update.
            if (hook == "update") Add("b");
        };
        // A frame of zero seconds runs no fixed update, which keeps the expected list short.
        _loop.Step(0);
        Assert.Equal(["create a", "enable a", "start a", "update a", "create b", "enable b", "start b", "late a", "late b"], s_calls);
    }

    [Fact]
    public void A_hidden_component_is_created_at_once_but_starts_only_when_it_is_shown()
    {
        SceneObject hidden = new("hidden") { Active = false };
        Recorder a = Add("a", hidden);
        _loop.Step(0);
        Assert.Equal(["create a"], s_calls);

        hidden.Active = true;
        _loop.Step(0);
        // Switching a component off and on calls the disable and enable hooks again, but "start a"
        // appears just once, in the first frame in which it was visible. The frame in between
        // records nothing.
        a.Enabled = false;
        _loop.Step(0);
        a.Enabled = true;
        _loop.Step(0);
        Assert.Equal([
            "create a", "enable a", "start a", "update a", "late a", "disable a", "enable a", "update a", "late a"], s_calls);
    }

    [Fact]
    public void A_component_may_destroy_its_own_object_and_others_during_an_update()
    {
        Recorder a = Add("a");
        Recorder b = Add("b");
        Add("c");
        a.Then = hook =>
        {
            // Destruction takes effect at once. The hooks of a and b run inside this callback, b
            // loses the update it was still due, and the loop must go on to c although two entries
            // vanished while it was running.
            if (hook != "update") return;
            a.Owner.Destroy();
            b.Owner.Destroy();
        };
        _loop.Step(0);
        Assert.Equal([
            "create a", "enable a", "create b", "enable b", "create c", "enable c", "start a", "start b", "start c",
            "update a", "disable a", "destroy a", "disable b", "destroy b", "update c", "late c"], s_calls);
        Assert.False(a.Exists() || b.Exists() || a.Owner.Exists());
    }

    [Fact]
    public void A_component_that_is_destroyed_twice_is_notified_only_once()
    {
        Recorder a = Add("a");
        a.Then = hook =>
        {
            // Destroys the object while its component is already being destroyed. The second
            // request must not repeat the disable or destroy hooks of a.
            if (hook == "disable") a.Owner.Destroy();
            // A component that is added to an object under destruction is created and destroyed
            // with it, but it is not enabled in between.
            if (hook == "destroy") Add("b", a.Owner);
        };
        a.Destroy();
        Assert.Equal(["create a", "enable a", "disable a", "destroy a", "create b", "destroy b"], s_calls);
    }

    [Fact]
    public void A_child_object_survives_if_it_is_detached_while_its_parent_is_destroyed()
    {
        Recorder a = Add("a");
        Recorder b = Add("b", a.Owner);
        a.Then = hook =>
        {
            // By now b has been disabled along with its parent. Detaching it here takes it out of
            // the tree that is being destroyed, so it is enabled again and gets no destroy hook.
            if (hook == "destroy") b.Transform.SetParent(null, Keep.World);
        };
        a.Owner.Destroy();
        Assert.Equal([
            "create a", "enable a", "create b", "enable b", "disable a", "disable b", "destroy a", "enable b"], s_calls);
        Assert.True(b.Exists() && b.Owner.Exists());
    }

    [Fact]
    public void An_error_in_an_update_is_logged_and_the_update_runs_again_in_the_next_frame()
    {
        List<string> logged = [];
        EngineLog.Received += (text, _, _) => logged.Add(text);
        Recorder a = Add("a");
        a.Then = hook =>
        {
            if (hook == "update") throw new InvalidOperationException("broken");
        };
        Add("b");
        // Drops the create and enable entries, so that the expected list begins with the first
        // frame.
        s_calls.Clear();
        _loop.Step(0);
        _loop.Step(0);
        // The error in "update a" prevents neither the update of b nor the late update of a, and a
        // isn't started a second time.
        Assert.Equal([
            "start a", "start b", "update a", "update b", "late a", "late b", "update a", "update b", "late a", "late b"], s_calls);
        Assert.Equal(["InvalidOperationException: broken", "InvalidOperationException: broken"], logged);
    }

    [Fact]
    public void A_broken_mesh_neither_ends_the_game_nor_hides_the_interface()
    {
        new SceneObject("Camera").Add<Camera>();
        MeshRenderer broken = new SceneObject("broken").Add<MeshRenderer>();
        // Without vertices the mesh can't be drawn, which provokes the error while the picture is
        // made.
        broken.Mesh = new Mesh { Vertices = null! };
        broken.SharedMaterial = new Material(null);
        new SceneObject("UIRoot").Add<WidgetRoot>().Owner.Add<Label>().Text = "shown";
        // The event is queued before Run, which therefore returns after one complete frame instead
        // of looping on.
        _backend.Input.Add(new(RawInputKind.Close));
        _loop.Run();
        Assert.Equal("shown", Assert.Single(_loop.Picture.Screen.Commands).Text);
        // When a battle starts, the game prepares all meshes in memory, so this one would cause errors in later tests.
        broken.Mesh.Destroy();
    }

    [Fact]
    public void An_error_is_logged_with_its_cause()
    {
        string traces = "";
        EngineLog.Received += (_, trace, _) => traces += trace;
        EngineLog.Error(new InvalidOperationException("outer", new FormatException("the real mistake")));
        // The inner exception has to show up in the trace, the second argument of the event, and
        // not just the outer message.
        Assert.Contains("FormatException: the real mistake", traces);
    }

    /// <summary>
    /// 0.25 seconds hold 12.5 steps of 0.02 seconds, so 12 are run. 30 seconds would hold 1500 but
    /// are cut to the same 12.
    /// </summary>
    [Theory]
    [InlineData(0.019f, 0)]
    [InlineData(0.02f, 1)]
    [InlineData(0.25f, 12)]
    [InlineData(30f, 12)]
    public void Fixed_updates_catch_up_by_at_most_a_quarter_of_a_second_per_frame(float delta, int steps)
    {
        Add("a");
        _loop.Step(delta);
        Assert.Equal(steps, s_calls.FindAll(call => call == "fixed a").Count);
        // The limit applies to the fixed updates alone. Time.Delta still reports the full 30
        // seconds.
        Assert.Equal(delta, Time.Delta);
    }

    [Fact]
    public void Components_are_notified_when_the_game_pauses_or_quits_or_loses_focus()
    {
        Add("a");
        _loop.Step(0);
        s_calls.Clear();
        // OnFocus and OnPause are called for both directions of the change, once on losing and
        // once on regaining. A paused game still runs its updates in this loop.
        _backend.Input.AddRange([new(RawInputKind.FocusLost), new(RawInputKind.Paused)]);
        _loop.Step(0);
        _backend.Input.AddRange([new(RawInputKind.Resumed), new(RawInputKind.FocusGained)]);
        _loop.Step(0);
        _loop.Dispose();
        Assert.Equal([
            "focus a", "pause a", "update a", "late a", "pause a", "focus a", "update a", "late a", "quit a", "disable a", "destroy a"], s_calls);
    }

    [Fact]
    public void Frames_run_until_the_window_closes()
    {
        _loop.Modules.Add(new Module(ModulePhase.Gui));
        _loop.Modules.Add(new Module(ModulePhase.Widgets));
        _backend.Input.Add(new(RawInputKind.Close));
        _loop.Run();
        Assert.Equal(["Widgets", "Gui"], s_calls);
    }

    [Fact]
    public void Most_frames_are_not_drawn_while_the_game_is_loading()
    {
        _backend.Clock = 0;
        _loop.BeginLoading();
        _loop.Modules.Add(new Module(ModulePhase.Gui));
        Add("a").Then = hook =>
        {
            if (hook != "update") return;
            // Moves the backend's clock by 0.02 seconds per frame, so the ten frames span 0.2
            // seconds. Loading ends in frame 9 and the loop quits in frame 10, and just three of
            // the frames may reach the Gui phase.
            _backend.Clock += 0.02;
            if (Time.Frame == 9) _loop.EndLoading();
            if (Time.Frame == 10) _loop.Quit();
        };
        _loop.Run();
        Assert.Equal(3, s_calls.FindAll(call => call == "Gui").Count);
    }

    [Fact]
    public void Log_lines_from_other_threads_are_delivered_on_the_main_thread()
    {
        List<(string, LogKind, Thread)> lines = [];
        EngineLog.Received += (text, trace, kind) =>
        {
            lines.Add((text, kind, Thread.CurrentThread));
            Assert.Equal(kind == LogKind.Error, trace.Length > 0);
            // Writing to the log from a listener must neither recurse without end nor deliver this
            // line back to the listener, so it is absent from the expected lines.
            EngineLog.Write(LogKind.Plain, "from the listener");
        };
        EngineLog.Write(LogKind.Plain, "here");
        Thread thread = new(() => EngineLog.Write(LogKind.Error, "there"));
        thread.Start();
        thread.Join();
        // The line from the other thread has been written by now, but it waits for the next frame
        // on the main thread.
        Assert.Single(lines);
        _loop.Step(0);
        Assert.Equal([("here", LogKind.Plain, Thread.CurrentThread), ("there", LogKind.Error, Thread.CurrentThread)], lines);
    }

    [Fact]
    public void A_frame_allocates_no_memory()
    {
        for (int i = 0; i < 100; i++) new SceneObject("mover").Add<Mover>();
        // Unmeasured frames come first, so that one-time work such as starting the components
        // isn't counted.
        for (int i = 0; i < 10; i++) Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10; i++) Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frame()
        {
            // Alternates between press and release, so that the handling of touches is measured as
            // well.
            _backend.Input.Add(new(Time.Frame % 2 == 0 ? RawInputKind.Press : RawInputKind.Release, 0, new(10, 10)));
            _loop.Step(0.02f);
        }
    }

    private sealed class Mover : Behaviour
    {
        protected internal override void OnUpdate()
        {
            Transform.Position += new System.Numerics.Vector3(Time.Delta, 0, 0);
            Transform.Euler = new(0, Time.Now, 0);
            // A component is updated while its object is active, so this line hides the object and
            // the next one shows it again. Each frame thereby covers disabling and enabling too.
            Owner.Active = !Owner.Active;
            Owner.Active = true;
        }
    }
}
