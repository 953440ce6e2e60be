using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>Leads the events of a level from one step to the next.</summary>
public sealed class KZLevelEventManager : SingletonPtr<KZLevelEventManager>
{
    /// <summary>The steps of each element's event, by <see cref="KZElement.lInstanceID"/>.</summary>
    readonly Dictionary<long, List<KZLevelEventBase>> _levelEventDic = [];

    /// <param name="element">The one that begins the event, whose chain the step joins. May be null.</param>
    public void CreateEvent(KZNextEvent record, KZElement? element) => throw new NotImplementedException();

    public void Add(KZLevelEventBase step)
    {
        if (!_levelEventDic.TryGetValue(step.lElementID, out var steps)) _levelEventDic[step.lElementID] = steps = [];
        steps.Add(step);
    }

    /// <summary>Called once a frame by the level.</summary>
    public void Tick(float dt) => throw new NotImplementedException();
}
