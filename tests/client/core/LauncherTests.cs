/*
 * Starts the framework's chain of launchers and checks when it goes on, waits or ends. A launcher
 * hands a trigger to its OnReady and OnComplete listeners, and the chain stands still until they
 * pull it. Most tests collect what the callbacks tell in _heard and step the game by hand, so
 * waiting for a frame and waiting for a trigger can be told apart. The framework is started once
 * in each game, and every run needs a new one.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Veltra.Framework;
using Xunit;

namespace Tests;

public class LauncherTests
{
    sealed class OldUpdate(Action<OldUpdate> work) : HotfixLauncher
    {
        /// <summary>
        /// The launchers made from this class have no OnStart listener, so no operation may be
        /// created. Throwing makes such a call show.
        /// </summary>
        protected override IHotfixLaunchOperator CreateAsyncOperation() => throw new InvalidOperationException("Nobody listens");

        protected override IEnumerator OnExecute()
        {
            // Leaves one frame between the start and the work, so the work can't run inside Run or
            // Start.
            yield return null;
            work(this);
        }
    }

    readonly List<string> _heard = [];

    [Fact]
    public void The_chain_ends_inside_its_start_passes_over_the_old_update_and_runs_once_in_a_run()
    {
        for (int run = 0; run < 2; run++)
        {
            using var game = new ZippedGame(ZippedGame.Text("file", ""));
            // The file exists in the package, but the file system can't be asked before the chain
            // has started it.
            Assert.Throws<VeltraException>(() => VFileSystem.ExistsFile("file"));
            VeltraFramework.HotfixLauncher = new OldUpdate(_ => _heard.Add("old update"));
            VeltraFramework.Start(() => _heard.Add($"ended with file {VFileSystem.ExistsFile("file")}"));
            // Counted before any frame has passed, so the chain must have ended inside Start. The
            // old update would have needed a frame.
            Assert.Equal(run + 1, _heard.Count);
            Assert.Equal("VeltraFramework already started.", Assert.Throws<VeltraException>(() => VeltraFramework.Start()).Message);
            // Gives anything that was left running two frames in which to add a line, which the
            // last assertion would find.
            game.Game.Step(2);
        }
        Assert.Equal(["ended with file True", "ended with file True"], _heard);
    }

    [Fact]
    public void Who_keeps_a_trigger_holds_the_chain()
    {
        using var game = new TestGame();
        WaitForTrigger? ready = null, complete = null;
        IFileSystemLaunchOperator? operation = null;
        var launcher = VeltraFramework.FileSystemLauncher!;
        launcher.OnReady = trigger => ready = trigger;
        launcher.OnStart = started => _heard.Add($"started at {(operation = started).Progress}");
        launcher.OnComplete = trigger => complete = trigger;
        var end = VeltraFramework.Start();
        game.Step(2);
        // The ready trigger is kept and not pulled, so the operation hasn't started even after two
        // frames.
        Assert.Empty(_heard);

        ready!.Trigger();
        game.Step(2);
        Assert.Equal(["started at 0"], _heard);
        // The work itself is done, but the end still waits because the complete trigger is being
        // kept.
        Assert.Equal((1, true, true), (operation!.Progress, operation.IsDone, end.KeepWaiting));

        complete!.Trigger();
        game.Step();
        Assert.False(end.KeepWaiting);
    }

    [Theory]
    [InlineData(true, "work complete")]
    [InlineData(false, "work")]
    public void The_work_decides_on_the_complete_hand_shake(bool complete, string expected)
    {
        using var game = new TestGame();
        var launcher = new OldUpdate(self =>
        {
            _heard.Add("work");
            // Can only take the hand-shake away: true leaves the flag as it is, and false makes
            // the launcher end without calling OnComplete.
            self.IsComplete &= complete;
        });
        launcher.OnComplete = trigger =>
        {
            _heard.Add("complete");
            trigger.Trigger();
        };
        var step = VeltraCore.Instance.Run(launcher.Execute());
        game.Step();
        Assert.Equal((expected, false), (string.Join(' ', _heard), step.IsRunning));
    }

    [Fact]
    public void A_launcher_that_throws_ends_the_chain_with_an_error_line()
    {
        // Two entries of the same name make the file system's launcher fail. The chain then ends
        // without its callback, and the error names the entry.
        using var game = new ZippedGame(ZippedGame.Text("twice", ""), ZippedGame.Text("twice", ""));
        VeltraFramework.Start(() => _heard.Add("ended"));
        game.Game.Step(3);
        Assert.Empty(_heard);
        Assert.Contains("twice", Assert.Single(game.Errors));
    }

    [Theory]
    [InlineData(null, "complete", 1)]
    [InlineData(true, "asked complete", 1)]
    [InlineData(false, "asked", 0)]
    public void The_old_update_asks_first_and_fetches_nothing(bool? answer, string expected, float progress)
    {
        using var game = new TestGame();
        var launcher = new HotfixLauncher();
        IHotfixLaunchOperator? operation = null;
        launcher.OnStart = started => operation = started;
        // Without an answer nobody listens for the question, and the launcher goes on as if the
        // answer were yes.
        if (answer is { } yes)
        {
            launcher.OnNeedUpdate = (question, _) =>
            {
                _heard.Add("asked");
                question.YesOrNo(yes);
            };
        }
        launcher.OnComplete = trigger =>
        {
            _heard.Add("complete");
            trigger.Trigger();
        };
        VeltraCore.Instance.Run(launcher.Execute());
        game.Step();
        // A no ends the launcher before the complete hand-shake and leaves the progress at 0.
        Assert.Equal((expected, progress), (string.Join(' ', _heard), operation!.Progress));
    }

    [Fact]
    public void Each_step_of_the_old_update_is_half_of_its_progress()
    {
        var operation = new HotfixLauncher.HotfixLaunchOperation { StepProgress = 1 };
        Assert.Equal(0.5f, operation.Progress);
        operation.Step = HotfixStep.Updating;
        // The new step begins at 0 by itself, while the whole stays at a half: a finished first
        // step and an empty second one are worth the same.
        Assert.Equal((0f, 0.5f), (operation.StepProgress, operation.Progress));
    }
}
