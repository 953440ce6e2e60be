/*
 * Runs short scripts of play commands against one cutscene and compares the log of clip calls with
 * an expected text. The theory splits a row into commands, Do turns each one into a call on the
 * cutscene, and the Recorder clips report back through Called, which fills _calls. Called can also
 * start a command kept in _reactions, so a play may be stopped, rewound or destroyed from within a
 * clip's own callback. The commands of a row build on each other, as they act on the same
 * cutscene.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Reel;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>
/// Plays one cutscene in many ways and compares all calls that its clips get. It takes two seconds, in frames of a quarter: A goes from 0
/// to 1, B from 1 to 2, and M from 0.5 to 1. Once tags are set, M needs "Miss:1".
/// </summary>
public sealed class CutscenePlayTests : IDisposable
{
    /// <summary>
    /// A clip that notes its calls. Clip A writes "A+" when it is entered and "A-" when it is left, "A&lt;" and "A~" for the same in a play
    /// backwards, "A!" for an interruption and "A0.25" for an update at that time.
    /// </summary>
    sealed class Recorder : ActorActionClip
    {
        [NotSaved] public string Id = "";
        [NotSaved] public CutscenePlayTests? Test;
        [NotSaved] public float Length;

        public override float length { get => Length; set => Length = value; }

        protected override void OnEnter() => Write("+");
        protected override void OnUpdate(float time) => Write(time.ToString("0.##", CultureInfo.InvariantCulture));
        /// <summary>
        /// An exit without an entry is written as "(-)". The row that plays again after section one
        /// expects it for B.
        /// </summary>
        protected override void OnExit() => Write(_isEnterActionClip ? "-" : "(-)");
        protected override void OnReverse() => Write("~");
        protected override void OnReverseEnter() => Write("<");
        protected override void OnInterrupt() => Write("!");

        /// <summary>
        /// Test is null until Record has set it, and calls before that are dropped.
        /// </summary>
        void Write(string what) => Test?.Called(Id + what);
    }

    readonly ClipStage _stage = new();
    readonly List<string> _calls = [];
    /// <summary>
    /// Maps a noted call, such as "M+" or "done", to the command that it sets off.
    /// </summary>
    readonly Dictionary<string, string> _reactions = [];

    public CutscenePlayTests()
    {
        Cutscene.length = 2;
        // The sections go in out of order, and section one must still end at 1, where two begins.
        _stage.AddSections(new("two", 1), new("one", 0));
        Record("A", 0, 1);
        Record("B", 1, 1);
        // The condition sits on the clip's parent. "miss 0" sets a value other than 1 and so shuts
        // out M, while A and B still play.
        Record("M", 0.5f, 0.5f).parent!.tagParameter = "Miss:1";
    }

    Cutscene Cutscene => _stage.Cutscene;

    Recorder Record(string id, float start, float length) => _stage.Add<Recorder>(clip =>
    {
        clip.startTime = start;
        clip.length = length;
        clip.Id = id;
        clip.Test = this;
    });

    void Called(string call)
    {
        _calls.Add(call);
        // The entry is taken out before its command runs, so a reaction fires once. Otherwise "on
        // done play" would start a new play at every end. The command runs inside the callback,
        // while the cutscene is still at work.
        if (_reactions.Remove(call, out var command)) Do(command);
    }

    void Do(string command)
    {
        var words = command.Split(' ');
        // A word that isn't a number, such as a section name, gives 0, which the commands that
        // take a name ignore.
        var number = words.Length > 1 && float.TryParse(words[1], out var parsed) ? parsed : 0;
        // It goes through Called like a clip's call, so it is noted in its turn and can set off a
        // reaction.
        Action done = () => Called("done");
        switch (words[0])
        {
            // At a quarter of a second a frame, 8 steps cover the two seconds and a ninth leaves
            // one to spare.
            case "step": _stage.Game.Step((int)number, 0.25f); break;
            case "play": Cutscene.Play(number, done); break;
            // The frame that reaches 2 counts as the start again: "loop 1, step 9" updates B at
            // 0.25, 0.5, 0.75, 0, 0.25, 0.5, 0.75, 0 and 0.25, but not at 1.
            case "loop": Cutscene.Play(number, 2, WrapMode.Loop, done, Cutscene.PlayingDirection.Forwards); break;
            // Eight of the row's 12 frames go up to 2 and four come back to 1, where B is at 0.
            case "pingpong": Cutscene.Play(number, 2, WrapMode.PingPong, done, Cutscene.PlayingDirection.Forwards); break;
            // In a new cutscene the clips are first run through forwards to the end, and only then
            // undone from 2 downwards.
            case "back": Cutscene.PlayReverse(); break;
            case "speed": Cutscene.playbackSpeed = number; break;
            // "intro" names no section here, yet its row expects the same calls as "section one".
            case "section": Cutscene.PlaySection(words[1], WrapMode.Once, done); break;
            // No callback is passed, but one from an earlier play still counts, which is why
            // "play, stop Hold, from two, stop Hold" gives "done" twice.
            case "from": Cutscene.PlayFromSection(words[1]); break;
            // Moves to the next section border in the direction of play. From 0.5 it goes to 1, so
            // the next frame updates B at 0.25; backwards from 1.5 it goes to 1 too, and the next
            // frame is at 0.75.
            case "skip": Cutscene.Skip(); break;
            // Skip runs the remaining clips to their end and Rewind undoes the entered ones. Hold
            // leaves them entered: a later "restart" breaks them off with "!", and a later "play"
            // undoes them first.
            case "stop": Cutscene.Stop(Enum.Parse<Cutscene.StopMode>(words[1])); break;
            case "rewind": Cutscene.Rewind(); break;
            case "restart": Cutscene.RewindNoUndo(); break;
            // Switching off interrupts the entered clips, the latest first, as in "M! A!". The
            // object is switched on again so that the next play can begin.
            case "off":
                Cutscene.Object.SetActive(false);
                Cutscene.Object.SetActive(true);
                break;
            case "destroy": SceneObject.DestroyNow(Cutscene.Object); break;
            case "miss": (Cutscene.cutsceneTags = new()).keyValue["Miss"] = (int)number; break;
            case "sample": Cutscene.Sample(number); break;
            // Paused frames still update the clips at the time that stands still, hence the two
            // extra "A0.25" in that row.
            case "pause": Cutscene.Pause(); break;
            case "resume": Cutscene.Resume(); break;
            // The remaining words form one command with its arguments. It can't be a list, because
            // the row has already been split at its commas.
            case "on": _reactions[words[1]] = string.Join(' ', words[2..]); break;
            default: throw new ArgumentException(command);
        }
    }

    /// <summary>
    /// An entered clip is updated at once and again with the running ones, hence "M+ M0 M0 A0.5" in
    /// the frame at 0.5. A clip that the time jumps over is still entered, set to its end and left,
    /// so "play 1" begins with A and M at their ends.
    /// </summary>
    [Theory]
    [InlineData("play, step 9", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B1 B- done")]
    [InlineData("miss 0, play, step 9", "A+ A0.25 A0.25 A0.5 A0.75 B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B1 B- done")]
    [InlineData("sample 2, sample 0", "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0 A< A0 B0 B~ M< M0 M0 M~ A0 A~")]
    [InlineData("play 1, step 1", "A+ A1 M+ M0.5 M0.5 M- B+ B0 A1 A- B0 B0.25")]
    [InlineData("section one, step 5, restart, section two, step 6",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- A1 A- done A+ A1 M+ M0.5 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 "
        + "B0.75 B1 B- done")]
    [InlineData("section intro, step 5", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- A1 A- done")]
    [InlineData("from one, step 9", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B1 B-")]
    [InlineData("play, step 2, skip, step 1", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.5 M- B+ B0.25 A1 A- B0.25")]
    [InlineData("back, step 2, skip, step 1",
        "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0.75 B0.75 B0.5 A< A0.75 B0 B~ M< M0.25 M0.25 A0.75")]
    [InlineData("section one, step 5, restart, play, step 9",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- A1 A- done A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- A1 "
        + "A- B(-) done")]
    [InlineData("play, stop Hold, play, step 2", "done A+ A0.25 A0.25 M+ M0 M0 A0.5")]
    [InlineData("play, stop Hold, from two, stop Hold", "done done")]
    [InlineData("pause, play, step 2", "A+ A0.25 A0.25 M+ M0 M0 A0.5")]
    [InlineData("loop, step 9",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 A< A0 B0 B~ M< M0 M0 M~ A0 "
        + "A0.25")]
    [InlineData("loop 1, step 9", "A+ A1 M+ M0.5 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B0 B0.25 B0.5 B0.75 B0 B0.25")]
    [InlineData("pingpong, step 12",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B1 B- B< B0.75 B0.75 B0.5 B0.25 "
        + "B0")]
    [InlineData("back, step 9",
        "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0.75 B0.75 B0.5 B0.25 B0 A< A0.75 B0 B~ M< M0.25 M0.25 A0.75 M0 A0.5 "
        + "M0 M~ A0.25 A0 A~")]
    [InlineData("back, step 9, restart, play, step 2",
        "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0.75 B0.75 B0.5 B0.25 B0 A< A0.75 B0 B~ M< M0.25 M0.25 A0.75 M0 A0.5 "
        + "M0 M~ A0.25 A0 A~ A+ A0.25 A0.25 M+ M0 M0 A0.5")]
    [InlineData("back, step 9, restart, back, step 3",
        "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0.75 B0.75 B0.5 B0.25 B0 A< A0.75 B0 B~ M< M0.25 M0.25 A0.75 M0 A0.5 "
        + "M0 M~ A0.25 A0 A~ B< B0.75 B0.75 B0.5 B0.25")]
    [InlineData("back, step 9, restart, rewind",
        "A+ A1 M+ M0.5 M0.5 M- B+ B1 A1 A- B1 B- B< B0.75 B0.75 B0.5 B0.25 B0 A< A0.75 B0 B~ M< M0.25 M0.25 A0.75 M0 A0.5 "
        + "M0 M~ A0.25 A0 A~")]
    [InlineData("play, step 2, speed -1, step 3", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0 M~ A0.25 A0 A~ done")]
    [InlineData("play, step 3, stop Skip", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B1 A1 A- B1 B- done")]
    [InlineData("play, step 3, stop Rewind", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0 M~ A0 A~ done")]
    [InlineData("play, step 3, stop Hold, restart, play, step 1", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 done M! A! A+ A0.25 A0.25")]
    [InlineData("play, step 3, stop SkipRewindNoUndo", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B1 A1 A- B1 B- done")]
    [InlineData("play, step 3, off, play, step 1", "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M! A! A+ A0.25 A0.25")]
    [InlineData("play, step 1, pause, step 2, resume, step 1", "A+ A0.25 A0.25 A0.25 A0.25 M+ M0 M0 A0.5")]
    [InlineData("play, step 2, stop Hold, play, step 2", "A+ A0.25 A0.25 M+ M0 M0 A0.5 done M0 M~ A0 A~ A+ A0.25 A0.25 M+ M0 M0 A0.5")]
    [InlineData("on M+ stop Skip, play, step 5", "A+ A0.25 A0.25 M+ M0.5 M- B+ B1 A1 A- B1 B- done")]
    [InlineData("on M+ stop Hold, play, step 5, rewind", "A+ A0.25 A0.25 M+ done M0 M~ A0 A~")]
    [InlineData("on M+ destroy, play, step 5", "A+ A0.25 A0.25 M+ M! A!")]
    [InlineData("on A- rewind, play, step 5",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- A< A0 B0 B~ M< M0 M0 M~ A0 A~ done")]
    [InlineData("on done play, play, step 10, stop Hold",
        "A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 M0.5 M- B+ B0 A1 A- B0 B0.25 B0.5 B0.75 B1 B- done B< B0 A< A0 B0 B~ M< "
        + "M0 M0 M~ A0 A~ A+ A0.25 A0.25 M+ M0 M0 A0.5 M0.25 A0.75 done")]
    public void Every_way_to_play_calls_the_clips_in_order(string commands, string expected)
    {
        foreach (var command in commands.Split(", ")) Do(command);
        // The whole log is compared, so a call too many, too few or out of turn fails the row.
        Assert.Equal(expected, string.Join(' ', _calls));
        Assert.Empty(_stage.Game.Complaints);
    }

    public void Dispose() => _stage.Dispose();
}
