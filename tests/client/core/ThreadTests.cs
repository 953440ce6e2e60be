/*
 * Tests how work gets to the main thread and back: posted actions, tracked threads and tasks with
 * phases. Where order matters, the actions and phases add to _heard, so one string shows what ran,
 * in which order and in which frame. Posted actions do not run by themselves; a test has to step
 * the game, which then carries out those that wait.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Engine;
using KZ;
using Veltra;
using Xunit;
using static Veltra.AsyncState;

namespace Tests;

public sealed class ThreadTests : IDisposable
{
    const int Patience = 10_000;

    sealed class Job(ThreadTests test, AsyncState before, AsyncState? doing, AsyncState after) : IAsyncTask
    {
        public AsyncState BeforeAsyncTask() => Tell("before", before);
        /// <summary>
        /// Without a state the exception comes while the argument is worked out, before Tell is
        /// entered, so this phase is not noted.
        /// </summary>
        public AsyncState DoAsyncTask() => Tell("work", doing ?? throw new FormatException("broken"));
        public AsyncState AfterAsyncTask() => Tell("after", after);

        AsyncState Tell(string phase, AsyncState next)
        {
            test._heard += MainThread.IsCurrent ? $"{phase} " : $"({phase}) ";
            return next;
        }
    }

    readonly TestGame _game = new();
    string _heard = "";

    public void Dispose() => _game.Dispose();

    /// <summary>What the action between A and B does, and which actions run in each of three frames.</summary>
    public static TheoryData<string, Action<ThreadTests>, string> Runs => new()
    {
        { "posts", t => t.Post("C"), "AB|C||" },
        { "waits for a thread that posts", t => OnOtherThread(() => t.Post("C")), "AB|C||" },
        { "posts nothing", _ => MainThreadManager.Run(null), "AB|||" },
        { "throws", t => { t.Post("C"); throw new FormatException(); }, "AB|C||" },
        { "clears", t => { t.Post("C"); MainThreadManager.Clear(); t.Post("D"); }, "A|D||" },
        { "starts a run itself", t => { t.Post("C"); MainThreadManager.Instance!.HandleActions(); }, "AB|C||" },
    };

    [Theory]
    [MemberData(nameof(Runs))]
    public void An_action_in_the_middle_of_a_run(string what, Action<ThreadTests> deed, string expected)
    {
        MainThreadManager.Create();
        Post("A");
        // All three are posted before the first frame and make up one run. A C posted by the deed
        // waits for the next frame, as in AB|C||. Clear also drops the B that waits in the same
        // run, which gives A|D||.
        MainThreadManager.Run(() => deed(this));
        Post("B");
        for (var i = 0; i < 3; i++, _heard += "|") _game.Step();
        Assert.Equal((expected, what == "throws" ? 1 : 0), (_heard, _game.Log.Count));
    }

    [Fact]
    public void What_is_posted_early_waits_for_the_first_manager_and_a_second_one_goes()
    {
        OnOtherThread(() => Post("A"));
        Post("B");
        // Without a manager this leaves the posts alone: A and B are still heard once there is
        // one.
        MainThreadManager.Clear();
        _game.Step();
        Assert.Equal("", _heard);
        var first = new SceneObject().Add<MainThreadManager>();
        var second = new SceneObject().Add<MainThreadManager>().Object;
        _game.Step();
        Assert.Equal(("AB", first, false), (_heard, MainThreadManager.Instance, (bool)second));

        SceneObject.DestroyNow(first.Object);
        // The test makes no new manager this time, yet the post is carried out in the next frame.
        Post("C");
        _game.Step();
        Assert.Equal("ABC", _heard);
    }

    [Fact]
    public void Nothing_is_lost_or_overtaken_when_threads_post_during_the_frames()
    {
        MainThreadManager.Create();
        List<int>[] got = [[], [], [], []];
        // Each thread has its own list, which is filled by posted actions alone. The lists
        // therefore need no lock, and each shows a loss or a swap within its thread.
        var posters = got.Select(list => MainThreadTask.Run(() =>
        {
            foreach (var i in Enumerable.Range(0, 20_000)) MainThreadManager.Run(() => list.Add(i));
        })).ToArray();
        while (posters.Any(poster => poster.TrackedThread!.IsAlive)) _game.Step();
        // Takes what was posted between the last frame of the loop and the end of the threads.
        _game.Step();
        Assert.All(got, list => Assert.Equal(Enumerable.Range(0, 20_000), list));
    }

    [Fact]
    public void A_tracked_thread_may_fail_or_be_killed_without_ending_the_process()
    {
        // Wait returns normally although the action throws; the exception shows up as the one line
        // in the log.
        MainThreadTask.Run(() => throw new FormatException()).Wait();
        var sleeper = MainThreadTask.Run(() => Thread.Sleep(Timeout.Infinite));
        MainThreadTask.KillAll();
        Assert.True(sleeper.TrackedThread!.Join(Patience));
        Assert.Contains(nameof(FormatException), Assert.Single(_game.Log).Text);
    }

    /// <summary>
    /// The state that each phase of a task returns, null for an exception, and the phases that run, in brackets when on another thread.
    /// </summary>
    [Theory]
    [InlineData(Doing, After, Done, "before (work) after ", null)]
    [InlineData(Doing, Done, Done, "before (work) ", null)]
    [InlineData(After, Done, Done, "before after ", null)]
    [InlineData(Before, Done, Done, "before ", "AsyncTask Veltra.AsyncState [AS_Before] looped.")]
    [InlineData(Doing, Doing, Done, "before (work) ", "AsyncTask Veltra.AsyncState [AS_Doing] looped.")]
    [InlineData(Doing, After, After, "before (work) after ", "AsyncTask Veltra.AsyncState [AS_After] looped.")]
    [InlineData(Doing, null, Done, "before ", "broken")]
    public void A_task_goes_through_the_phases_that_it_asks_for(
        AsyncState before, AsyncState? doing, AsyncState after, string expected, string? error)
    {
        new SceneObject().Add<AppRoot>();
        MainThread.Post(() => AsyncManager.Instance.ExecuteAsyncTask(new Job(this, before, doing, after)));
        // A looping task has its phases noted before its error is logged, so both have to be
        // awaited.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            _game.Step();
            return _heard == expected && (error is null || _game.Log.Count > 0);
        }, Patience), _heard);
        // One more frame would reveal a phase that runs although the task is over.
        _game.Step();
        Assert.Equal(expected, _heard);
        Assert.All(_game.Log, line => Assert.EndsWith(error ?? "no line", line.Text));
    }

    /// <summary>
    /// Blocks the caller until the action has run. If a post had to wait for the run that is going
    /// on, Join would run out of time here and the test would fail.
    /// </summary>
    static void OnOtherThread(Action action) => Assert.True(MainThreadTask.Run(action).TrackedThread!.Join(Patience));

    void Post(string name) => MainThreadManager.Run(() => _heard += name);
}
