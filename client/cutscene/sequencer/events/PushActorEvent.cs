using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Reel.ActionClips;

/// <summary>Sends events to the actor at given moments, such as that it is hit now.</summary>
public sealed class PushActorEvent : ActorActionClip, ISavedHooks
{
    /// <summary>How templates write an event.</summary>
    sealed class SavedEvent
    {
        /// <summary>When it is sent, as a share of the clip's length.</summary>
        public float at;

        public ActorEventType @event;
        public string param = "";
    }

    /// <summary>The number of bits in <see cref="nExecState"/> without the first and the sign, which aren't used.</summary>
    const int MostEvents = 30;

    /// <summary>Written by tools; nothing reads it.</summary>
    public bool batchMode;

    // Parallel arrays: an event's type, its parameter, and when it is sent as a share of the clip's length.
    [NotSaved] public ActorEventType[] actorEventTypes = [];
    [NotSaved] public string[] actorEventParams = [];
    [NotSaved] public float[] actorEventPoss = [];

    [Saved("length")] float _length = 1;
    [Saved("events")] List<SavedEvent> _saved = [];

    /// <summary>A bit for each event that has been sent since the entry; -1 before the first one.</summary>
    int nExecState = -1;

    ReelActorEventInterface? pHolder;

    public override float length { get => _length; set => _length = value; }
    public override string info => "PushActorEvent";

    int EventCount => Math.Min(actorEventTypes.Length, Math.Min(actorEventParams.Length, actorEventPoss.Length));

    void ISavedHooks.BeforeSave() =>
        _saved = [.. Enumerable.Range(0, EventCount).Select(i => new SavedEvent
        {
            at = actorEventPoss[i],
            @event = actorEventTypes[i],
            param = actorEventParams[i],
        })];

    void ISavedHooks.AfterLoad()
    {
        actorEventTypes = [.. _saved.Select(saved => saved.@event)];
        actorEventParams = [.. _saved.Select(saved => saved.param)];
        actorEventPoss = [.. _saved.Select(saved => saved.at)];
    }

    protected override void OnEnter()
    {
        nExecState = 0;
        if (EventCount > MostEvents) ReelLogger.LogWarning($"Only the first {MostEvents} of {EventCount} events are sent", this);
        if (actor) pHolder = Array.Find(actor.GetAll<ReelActorEventInterface>(), receiver => receiver.IsReelEventWorking()) ?? pHolder;
    }

    protected override void OnUpdate(float time)
    {
        if (!EngineObject.Exists(pHolder) || nExecState < 0) return;
        var count = Math.Min(EventCount, MostEvents);
        for (var i = 0; i < count; i++)
        {
            if (time < actorEventPoss[i] * length || ReelUtils.TestBitMask(nExecState, i + 1)) continue;
            var sent = nExecState = ReelUtils.SetBitMask(nExecState, i + 1);
            pHolder.OnReelEvent(actorEventTypes[i], actorEventParams[i]);
            // The receiver may have rewound the cutscene, or been destroyed.
            if ((nExecState & sent) != sent || !EngineObject.Exists(pHolder)) return;
        }
    }

    protected override void OnExit()
    {
        if (_isEnterActionClip) OnUpdate(length);
    }

    protected override void OnReverse() => nExecState = 0;
}
