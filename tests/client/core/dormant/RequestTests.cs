/*
 * Tests the request queues, the lookup by tag, the waits for tasks and requests, and the reading
 * of files in the background. For the queues, Fill builds the requests, notes in _events how to
 * end each task and cancel each request, and returns the routine that a Host runs.
 * Order_of_a_queue then triggers one event per frame, while Start and Finish write to _calls what
 * the queue does.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Veltra;
using Veltra.Framework;
using Xunit;
using static Veltra.Framework.FileReadRequest;
using LoadRequest = Veltra.Framework.LoadRequest;

namespace Tests.client.core.dormant;

public sealed class RequestTests : IDisposable
{
    readonly TestGame _game = new();
    readonly Dictionary<string, Action> _events = [];
    string _calls = "";

    public void Dispose() => _game.Dispose();

    sealed class Host : ScriptComponent;

    sealed class OtherRequest : Qvx.Request<string>;

    /// <summary>
    /// Three requests with two tasks each wait; the second is cancelled already. One event comes before each frame: a task is done ("1a")
    /// or a request cancelled ("1!"). Expected are the started tasks and finished requests ("1.") of the start and of each frame.
    /// </summary>
    [Theory]
    [InlineData("ExcutingQueue", "- -", "1a 1b 1.|3a 3b 3.|")]
    [InlineData("AsyncExcutingQueue", "1b 1a 3!", "1a 1b||1. 3a 3b|3.")]
    [InlineData("AsyncExcutingQueueSeq", "1a 1b 3! 3a", "1a|1b|1. 3a||3.")]
    [InlineData("Qvx.AsyncExcutingQueue", "1b 1a 3!", "1a 1b||1. 3a 3b|3.")]
    public void Order_of_a_queue(string variant, string events, string expected)
    {
        // The first variant does a request per frame without waiting for its tasks. The plain
        // asynchronous ones start both tasks at once and wait for the two, while Seq starts 1b
        // only when 1a is done. A request cancelled while it runs is still reported as finished:
        // in Seq, 3! comes while 3a runs, so "3." follows when 3a is done, and 3b is not started.
        var routine = variant switch
        {
            "ExcutingQueue" => Fill(new ExcutingQueue<Request, Task>()),
            "AsyncExcutingQueue" => Fill(new AsyncExcutingQueue<Request, Task>()),
            "AsyncExcutingQueueSeq" => Fill(new AsyncExcutingQueueSeq<Request, Task>()),
            _ => Fill(new Qvx.AsyncExcutingQueue<OtherRequest, Qvx.Task<string>, string>(Start, Finish),
                tag => new() { Tag = tag }, task => task.IsDone = true),
        };
        _events["-"] = () => { };
        // Cancelled before the routine runs, so nothing of request 2 appears in the expected
        // texts.
        _events["2!"]();
        new SceneObject().Add<Host>().Run(routine);

        foreach (var name in events.Split(' '))
        {
            _calls += "|";
            _events[name]();
            _game.Step();
        }
        // Entries end with a space; those before a bar and at the end are dropped to match the
        // table.
        Assert.Equal(expected, _calls.Replace(" |", "|").TrimEnd(' '));
        Assert.Empty(_game.Errors);
    }

    IEnumerator Fill(AbsExcutingQueue<Request, Task> queue)
    {
        queue.SetTaskExcutor(Start);
        queue.SetTaskAsyncExcutor(Start);
        queue.SetRequestExcuted(Finish);
        return Fill(queue, tag => new() { Tag = tag }, task => task.IsDone = true);
    }

    IEnumerator Fill<R, T>(RequestQueue<R, T> queue, Func<string, T> make, Action<T> end)
        where R : TaskList<string, T>, new() where T : class, ITask<string>
    {
        // An empty request has to be passed over without a call of Finish, whose First would throw
        // on it.
        queue.AddRequest(new());
        foreach (var name in new[] { "1", "2", "3" })
        {
            var request = new R();
            _events[name + "!"] = request.Cancle;
            foreach (var tag in new[] { name + "a", name + "b" })
            {
                var task = make(tag);
                _events[tag] = () => end(task);
                request.AddTask(task);
            }
            queue.AddRequest(request);
        }
        return queue.Excute();
    }

    void Start(ITask<string> task) => _calls += task.Tag + " ";

    /// <summary>
    /// The first character of the first tag is the number of the request: 1a gives "1. ".
    /// </summary>
    void Finish(IEnumerable<ITask<string>> request) => _calls += request.First().Tag![0] + ". ";

    [Fact]
    public void A_tag_leads_to_its_last_task_and_all_tasks_count()
    {
        var request = new LoadRequest();
        Assert.True(request.IsDone);
        request.AddTask("icon", "UI/Old.png");
        request.AddTask("icon", "UI/New.png", typeof(Texture2D));
        // The double tag is logged, yet the task is added: the count becomes 2, the tag leads to
        // the newer task, and the older one, not done, keeps the request open.
        Assert.Equal("Same Tag already exist: icon", Assert.Single(_game.Errors));

        var icon = new Texture2D(1, 1);
        var task = (LoadTask)request.GetTaskByTag("icon")!;
        task.LoadedAsset = icon;
        task.IsDone = true;
        Assert.Equal((2, 1, false), (request.TaskCount, request.ExcutedCount, request.IsDone));
        Assert.Equal((icon, null, null), (request.GetLoadedResByTag("icon"), request.GetLoadedResByTag("sound"), request.GetMainAsset()));
        Assert.Throws<ArgumentNullException>((Action)(() => request.AddTask(new Task())));

        // Clear forgets the tags too, so adding icon again logs no second error.
        request.Clear();
        request.AddTask("icon", "UI/New.png");
        Assert.Single(_game.Errors);
        Assert.Single(request);
    }

    [Fact]
    public void Waits_end_with_their_task_or_request()
    {
        var task = new Task { Tag = "a" };
        var request = new Request();
        request.AddTask(task);
        CustomWait whole = new RequestAsync(request), part = new TaskAsync(task);
        Assert.True(whole.KeepWaiting && part.KeepWaiting);
        // Ends the wait for the request although its task is not done; the wait for the task
        // itself goes on.
        request.Cancle();
        Assert.True(!whole.KeepWaiting && part.KeepWaiting && !request.IsDone);
        task.IsDone = true;
        Assert.False(part.KeepWaiting);
        // A wait for null is over at once.
        Assert.False(new RequestAsync(null).KeepWaiting || new TaskAsync(null).KeepWaiting);
    }

    [Fact]
    public void Files_are_read_in_the_background()
    {
        new SceneObject().Add<AppRoot>();
        var file = Path.Combine(_game.Folder, "note");
        // This letter takes two bytes in UTF-8, so text and bytes can be told apart in the results
        // below.
        File.WriteAllText(file, "ä");
        List<FileReadResult>? results = null;
        FileReaderTaskManager.BeginLoadFile(
            [new(file + "s", FileType.String, 1), new(file, FileType.String, 2), new(file, FileType.Byte, 3)],
            read => results = read);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            _game.Step();
            return results is not null;
        }, TimeSpan.FromMinutes(1)));

        // The results keep the order of the requests. WithError gives true for the two reads that
        // succeed and false for the missing file.
        Assert.Equal([(1, false), (2, true), (3, true)], results!.Select(result => ((int)result.m_Request!.m_Param!, result.WithError())));
        Assert.IsType<FileNotFoundException>(results![0].m_Error);
        Assert.Equal("ä", results[1].GetStringContent());
        Assert.Equal("ä"u8, results[2].GetByteContent()!);
        Assert.Equal("error on load file " + file + "s", _game.Errors[0]);

        // An empty list is refused with a line in the log, not with an exception.
        FileReaderTaskManager.BeginLoadFile([], _ => results = null);
        Assert.Equal("request can't be null & empty when read file", _game.Errors[2]);
    }
}
