using System;

namespace GNBehaviorTree;

/// <summary>One action that a <see cref="BehaviorTreeCounter"/> has measured.</summary>
public sealed class BTCounterElement
{
    public string actionName = "", context = "", paramStr = "";
    public DateTime startTime, endTime;

    /// <summary>In milliseconds.</summary>
    public double delta => (endTime - startTime).TotalMilliseconds;
}
