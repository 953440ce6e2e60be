/*
 * Checks PushActorEvent, a clip that sends events to a receiver on its actor at set moments. The
 * constructor puts two receivers on the actor, of which only the second says that it works, and
 * one clip with four events. The tests move or play the cutscene and compare what the second
 * receiver has heard, in order. Reaction lets a test interfere from within an event, while the
 * clip is still sending.
 */
using System;
using System.Collections.Generic;
using Engine;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public sealed class ActorEventTests : IDisposable
{
    /// <summary>
    /// OnReelEvent keeps the record and IsReelEventWorking tells the clip whether to use this
    /// receiver. The other methods only satisfy the interface and answer with nothing.
    /// </summary>
    sealed class Receiver : ScriptComponent, ReelActorEventInterface
    {
        [NotSaved] public bool IsWorking = true;
        [NotSaved] public Action? Reaction;
        public readonly List<string> Heard = [];

        public void OnReelEvent(ActorEventType type, string? param)
        {
            Heard.Add($"{type} {param}");
            Reaction?.Invoke();
        }

        public bool IsReelEventWorking() => IsWorking;
        public void OnLuaReelEvent(string evtType, string? param) { }
        public void OnWWiseAudio(string evtName, int opCode, int opParam, bool isGameObj) { }
        public Transform? FindBindNodeByName(string nodeName) => null;
        public Transform[]? FindBindNodesByGroupName(string groupName) => null;
        public T? FindBindNodeByName<T>(string nodeName) where T : Component => null;
        public T[]? FindBindNodesByGroupName<T>(string groupName) where T : Component => null;
        public void OnStatePlayAnimatorStateClip(string clipName, bool isEnter, float time) { }
    }

    /// <summary>
    /// Written as the receiver records them, type and parameter with a space between. The fourth
    /// event has no constant because it is never expected.
    /// </summary>
    const string First = "Showing a", Second = "GetHit b", Third = "Backing c";

    readonly ClipStage _stage = new();
    readonly Receiver _receiver;
    readonly PushActorEvent _clip;

    public ActorEventTests()
    {
        // The receiver that doesn't work is added first, so the clip has to look past the first
        // one it finds.
        _stage.Actor.Add<Receiver>().IsWorking = false;
        _receiver = _stage.Actor.Add<Receiver>();
        _clip = _stage.Add<PushActorEvent>(clip =>
        {
            clip.length = 2;
            clip.actorEventTypes = [ActorEventType.Showing, ActorEventType.GetHit, ActorEventType.Backing, ActorEventType.DoShape];
            clip.actorEventParams = ["a", "b", "c", "d"];
            // Positions are shares of the length: 0.5 of 2 seconds is second 1, and 1 is the very
            // end. 1.01 lies beyond the end, so DoShape is never sent.
            clip.actorEventPoss = [0, 0.5f, 1, 1.01f];
        });
    }

    [Fact]
    public void Each_event_reaches_the_working_receiver_once_when_its_moment_is_passed()
    {
        _stage.At(0);
        Assert.Equal([First], _receiver.Heard);
        _stage.At(0.9f);
        _stage.At(1);
        // The second event lies at exactly 1. The check waits for 1.2, when that moment is surely
        // passed, and shows that stopping right on it doesn't send the event twice.
        _stage.At(1.2f);
        Assert.Equal([First, Second], _receiver.Heard);
        _stage.At(5);
        Assert.Equal([First, Second, Third], _receiver.Heard);

        // A rewind makes the events due again, so one jump to 5 sends the three in their order.
        _stage.Cutscene.Rewind();
        _stage.At(5);
        Assert.Equal([First, Second, Third, First, Second, Third], _receiver.Heard);
    }

    [Fact]
    public void Events_of_another_section_aren_t_sent_also_after_a_rewind()
    {
        _stage.AddSections(new("hit", 0), new("rest", 5));
        _stage.Cutscene.PlaySection("hit");
        // No game step runs between play and stop, yet the three events are sent: a section that
        // is stopped still gets what was due in it.
        _stage.Cutscene.Stop();
        Assert.Equal(3, _receiver.Heard.Count);

        // The second round rewinds after a play that began at 5, behind the clip. Neither that
        // start nor the rewind may send the events that were jumped over.
        for (var i = 0; i < 2; i++)
        {
            _stage.Cutscene.Rewind();
            _stage.Cutscene.PlaySection("rest");
            _stage.Game.Step(10);
            _stage.Cutscene.Stop();
        }
        Assert.Equal(3, _receiver.Heard.Count);
    }

    [Fact]
    public void A_receiver_may_rewind_the_cutscene_or_destroy_itself()
    {
        _receiver.Reaction = () =>
        {
            // Cleared first, so that the reaction happens once and not again for later events.
            _receiver.Reaction = null;
            _stage.Cutscene.Rewind();
        };
        // This sample passes the first two events, at 0 and 1. The rewind during the first one has
        // to break off the sending, so the second isn't heard.
        _stage.At(1.5f);
        Assert.Equal([First], _receiver.Heard);

        // The actor goes while the clip is sending to it. The receiver's list can still be read
        // afterwards, as it is an ordinary object, and it must not grow any more.
        _receiver.Reaction = () => SceneObject.DestroyNow(_stage.Actor);
        _stage.At(1.5f);
        _stage.At(5);
        Assert.Equal([First, First], _receiver.Heard);
        Assert.Empty(_stage.Game.Complaints);
    }

    [Fact]
    public void Beyond_thirty_events_the_rest_is_left_out_with_a_warning()
    {
        // New arrays hold zeros and nulls, so the 40 events are due together at the start, without
        // parameters.
        _clip.actorEventTypes = new ActorEventType[40];
        _clip.actorEventParams = new string[40];
        _clip.actorEventPoss = new float[40];
        _stage.At(5);
        Assert.Equal(30, _receiver.Heard.Count);
        Assert.Contains("first 30 of 40", Assert.Single(_stage.Game.Complaints));
    }

    public void Dispose() => _stage.Dispose();
}
