using System.Diagnostics.CodeAnalysis;
using System.Threading;

namespace Engine;

/// <summary>
/// Root of everything the engine creates and destroys: scene objects, components, assets, bundles.
/// A destroyed one equals null, so code that keeps a reference can simply test it for null.
/// </summary>
public abstract class EngineObject
{
    static int s_lastId;

    internal enum Life : byte { Alive, Awaited, Destroyed }

    /// <summary>Awaited: an asset whose bundle isn't loaded yet. It equals null until its content arrives.</summary>
    internal Life State;

    string _name = "";

    /// <summary>Never 0, never given twice in a process, readable after destruction.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastId);

    public virtual string Name
    {
        get { RequireAlive(); return _name; }
        set { RequireAlive(); _name = value ?? ""; }
    }

    /// <summary>Its name, without the check that it is alive.</summary>
    internal virtual string LastName { get => _name; set => _name = value; }

    /// <summary>Its index in the list of <see cref="TreeCopier"/> during the last copy.</summary>
    internal int CopyNumber;

    /// <summary>Whether a value of any static type is there and not destroyed; for interfaces and object, where == can't tell.</summary>
    public static bool Exists([NotNullWhen(true)] object? value) =>
        value is EngineObject o ? o.State == Life.Alive : value is not null;

    /// <summary>Its name also when it has been destroyed, for messages.</summary>
    public static string LastNameOf(EngineObject o) => o.LastName;

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is { State: Life.Alive };

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (a is null) return b!.State != Life.Alive;
        return b is null && a.State != Life.Alive;
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => InstanceId;

    public override string ToString() => State == Life.Alive ? $"{Name} ({GetType().Name})" : "null";

    /// <summary>Called when an asset is destroyed, to free its native resources.</summary>
    internal virtual void Release() { }

    internal void RequireAlive()
    {
        if (State != Life.Alive) throw new DestroyedException(GetType(), LastName, State == Life.Awaited);
    }
}
