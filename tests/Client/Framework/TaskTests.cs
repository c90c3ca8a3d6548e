/*
 * Runs coroutine tasks and background tasks in a FrameworkRun, whose frames advance only when a
 * test asks for them. Steps records its progress in Calls, while Work and WatchedWork run a
 * delegate on another thread. Coroutine tests can therefore count exact frames, but background
 * tests have to step until a condition holds. xUnit creates a new object for each test case, so no
 * case inherits tasks from another through _run.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class TaskTests : IDisposable
{
    private readonly FrameworkRun _run = new();

    public void Dispose() => _run.Dispose();

    private sealed class Steps(int? count) : CoroutineTask
    {
        public List<string> Calls { get; } = [];

        /// <summary>
        /// The count selects the case: null gives no coroutine, 0 one that ends at once, and a
        /// negative number one that throws. An iterator's body only starts with its first step, so
        /// the error arises there and not in this method.
        /// </summary>
        protected override IEnumerator<Wait?>? CoroutineMethod() => count == null ? null : Sequence();

        protected override void OnFinished() => Calls.Add("finished");

        protected override void OnCanceled() => Calls.Add("canceled");

        private IEnumerator<Wait?> Sequence()
        {
            for (int i = 0; i < count; i++)
            {
                Calls.Add("step");
                yield return null;
            }
            if (count < 0) throw new InvalidOperationException("broken step");
        }
    }

    private sealed class Work(Action body) : AsynTask
    {
        protected override void ThreadFunc() => body();
    }

    private sealed class WatchedWork(Action body) : AsynCoroutineTask
    {
        public bool Reported { get; private set; }

        protected override void asynRun() => body();

        /// <summary>
        /// Set through the callback, so a test can tell that OnFinished ran even though the body
        /// threw.
        /// </summary>
        protected override void OnFinished() => Reported = true;
    }

    /// <summary>
    /// Three steps take three frames, and the fourth finds the end of the sequence. Without any
    /// step, or without a coroutine, the task still needs one frame to finish.
    /// </summary>
    [Theory]
    [InlineData(null, 1)]
    [InlineData(0, 1)]
    [InlineData(3, 4)]
    public void A_task_ends_one_frame_after_its_last_step(int? steps, int frames)
    {
        Steps task = new(steps);
        task.Run();
        // A second Run on a running task must change nothing. A restart would show up as
        // additional entries in Calls.
        task.Run();
        _run.Frames(frames - 1);
        Assert.True(task.Running);
        _run.Frames(1);
        Assert.True(task.Finished);
        Assert.Equal([.. Enumerable.Repeat("step", steps ?? 0), "finished"], task.Calls);
    }

    [Fact]
    public void A_finished_task_can_run_again_after_it_is_reset()
    {
        Steps task = new(1);
        task.Run();
        _run.Frames(3);
        // Without ResetStatus, Run leaves a finished task finished. A restart here would add
        // entries to the list checked at the end.
        task.Run();
        Assert.True(task.Finished);
        task.ResetStatus();
        task.Run();
        _run.Frames(3);
        Assert.Equal(["step", "finished", "step", "finished"], task.Calls);
    }

    [Fact]
    public void A_task_that_is_cancelled_before_it_starts_does_nothing()
    {
        Steps task = new(1);
        // The request is remembered until Run, and then OnCanceled is called in place of the first
        // step.
        task.RequiredCancel();
        task.Run();
        _run.Frames(2);
        Assert.Equal(["canceled"], task.Calls);
    }

    [Fact]
    public void A_paused_task_does_nothing_until_it_is_continued_or_cancelled()
    {
        Steps task = new(5);
        task.Run();
        _run.Frames(1);
        task.Pause();
        _run.Frames(3);
        Assert.Equal(["step"], task.Calls);
        task.Continue();
        _run.Frames(1);
        task.Pause();
        // Cancelling takes effect without Continue, and no further step runs before it.
        task.RequiredCancel();
        _run.Frames(1);
        Assert.Equal(["step", "step", "canceled"], task.Calls);
    }

    [Fact]
    public void An_error_in_a_task_is_logged_and_the_task_never_finishes()
    {
        using LogLines log = new();
        Steps task = new(-1);
        task.Run();
        _run.Frames(3);
        // The exception leaves the status at Running, so code that waits for Finished would wait
        // forever.
        Assert.True(task.Running);
        Assert.Empty(task.Calls);
        Assert.Contains(log, line => line.Contains("broken step"));
    }

    [Fact]
    public void An_error_in_a_background_task_is_logged_and_the_task_counts_as_finished()
    {
        using LogLines log = new();
        Work work = new(() => throw new InvalidOperationException("broken work"));
        // A task that was never started already counts as done, so IsDone is only meaningful after
        // Run.
        Assert.True(work.IsDone);
        work.Run();
        WatchedWork watched = new(() => throw new InvalidOperationException("broken watched work"));
        watched.Run();
        _run.Loop.StepUntil(() => work.IsDone && watched.Reported);
        _run.Frames(1);
        Assert.Contains(log, line => line.Contains("broken work"));
        Assert.Contains(log, line => line.Contains("broken watched work"));
    }

    [Fact]
    public void At_most_fifteen_background_tasks_run_at_once_and_others_wait()
    {
        using ManualResetEventSlim goOn = new();
        using CountdownEvent started = new(15);
        bool lastStarted = false;
        Work[] busy = [.. Enumerable.Range(0, 15).Select(_ => new Work(() =>
        {
            started.Signal();
            // The time limit keeps a failed assertion from leaving these threads blocked for good.
            goOn.Wait(Patience.Milliseconds);
        }))];
        foreach (Work work in busy) work.Run();
        // All fifteen bodies must be running before the next task is added. Otherwise, it could
        // take a place that is still free.
        _run.Loop.StepUntil(() => started.IsSet);

        Work last = new(() => lastStarted = true);
        last.Run();
        // Gives a task that started too early time to set the flag.
        Thread.Sleep(30);
        Assert.False(lastStarted);
        goOn.Set();
        _run.Loop.StepUntil(() => last.IsDone && busy.All(work => work.IsDone));
        Assert.True(lastStarted);
    }
}
