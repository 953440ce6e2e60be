using System;
using System.Collections.Generic;

namespace Veltra.Collections;

/// <summary>A collection that raises an event for each change: first the specific one, then <see cref="onChanged"/>.</summary>
public interface IObservableCollection<T> : ICollection<T>
{
    event Action? onChanged, onCleared;
    event Action<T>? onAdded, onRemoved;

    /// <summary>The old item and the new one.</summary>
    event Action<T, T>? onReplaced;
}

/// <summary>A list that raises an event for each change.</summary>
public interface IObservableList<T> : IObservableCollection<T>, IList<T>
{
    /// <summary>The position and its new item.</summary>
    new event Action<int, T>? onReplaced;
}
