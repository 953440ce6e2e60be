/*
 * Times one action at a time by the system clock: StartAction creates the current element, and
 * EndAction stamps it and queues it until fetchOne takes it.
 */
using System;
using System.Collections.Generic;

namespace GNBehaviorTree;

/// <summary>Measures how long actions take.</summary>
public sealed class BehaviorTreeCounter
{
    static BehaviorTreeCounter? s_instance;

    /// <summary>
    /// Dropping the instance also drops its queue, so measurements don't carry over into the next
    /// game.
    /// </summary>
    static BehaviorTreeCounter() => Engine.Game.Ended += static () => s_instance = null;

    public static BehaviorTreeCounter Instance => s_instance ??= new();

    /// <summary>The finished actions, oldest first.</summary>
    public Queue<BTCounterElement> logs { get; } = [];

    public BTCounterElement? curEle { get; private set; }

    /// <summary>
    /// An element that hasn't ended is replaced and doesn't reach the queue.
    /// </summary>
    public void StartAction(string actionName, string ctx, string paramStr) =>
        curEle = new() { actionName = actionName, context = ctx, paramStr = paramStr, startTime = DateTime.Now };

    public void EndAction()
    {
        if (curEle is not { } ended) return;
        ended.endTime = DateTime.Now;
        logs.Enqueue(ended);
    }

    /// <summary>Takes the oldest one; null without any.</summary>
    public BTCounterElement? fetchOne() => logs.TryDequeue(out var oldest) ? oldest : null;
}
