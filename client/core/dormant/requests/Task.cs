namespace Veltra.Framework;

/// <summary>A part of a <see cref="Framework.Request"/>. The code that does its work sets <see cref="IsDone"/>.</summary>
public class Task : ITask<string>
{
    public string? Tag { get; set; }

    public virtual bool IsDone { get; set; }

    /// <summary>The request that it was added to.</summary>
    public Request? Request { get; internal set; }
}
