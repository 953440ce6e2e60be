using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Tasks that are done together, each known by a tag. It is done when all of them are; the work itself is up to its owner. For
/// the main thread.
/// </summary>
public abstract class TaskList<TTag, TTask> : IRequest, IEnumerable<TTask> where TTag : notnull where TTask : class, ITask<TTag>
{
    readonly List<TTask> _tasks = [];
    readonly Dictionary<TTag, int> _tagIndexTable = [];

    /// <summary>Set by <see cref="Cancle"/>. Tasks that have begun are not stopped.</summary>
    public virtual bool IsCancel { get; set; }

    public virtual bool IsDone => ExcutedCount >= TaskCount;

    public virtual int TaskCount => _tasks.Count;

    public virtual int ExcutedCount => _tasks.Count(task => task.IsDone);

    /// <summary>Two tasks with the same tag are both kept, but the tag leads to the later one.</summary>
    public virtual void AddTask(TTask task)
    {
        if (_tagIndexTable.ContainsKey(task.Tag!)) Log.Error($"Same Tag already exist: {task.Tag}");
        _tagIndexTable[task.Tag!] = _tasks.Count;
        _tasks.Add(task);
        Attach(task);
    }

    public virtual TTask? GetTaskByTag(TTag tag) => _tagIndexTable.TryGetValue(tag, out var index) ? _tasks[index] : null;

    public virtual void Cancle() => IsCancel = true;

    public virtual IEnumerator<TTask> GetEnumerator() => _tasks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Tells a task that it belongs to this request now.</summary>
    protected abstract void Attach(TTask task);

    protected void RemoveAll()
    {
        _tasks.Clear();
        _tagIndexTable.Clear();
    }
}
