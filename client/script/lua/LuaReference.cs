using System;

namespace Scripting;

/// <summary>
/// Keeps a script's value alive for the host. It equals null once it is released or its state has ended, and does nothing from then on.
/// Two references to one value are equal.
/// </summary>
public abstract class LuaReference : IDisposable
{
    readonly nint _address;
    int _number;

    private protected LuaReference(LuaStack stack, int index)
    {
        State = stack.State;
        _address = stack.AddressAt(index);
        _number = State.Keep(stack, index);
    }

    ~LuaReference() => Release();

    internal LuaState State { get; }

    internal bool IsAlive => _number != 0 && State.IsOpen;

    /// <summary>Releases it now; otherwise that happens some time after the host has let go of it.</summary>
    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    public static bool operator ==(LuaReference? a, LuaReference? b)
    {
        var (first, second) = (!ReferenceEquals(a, null) && a.IsAlive, !ReferenceEquals(b, null) && b.IsAlive);
        return first && second ? a!._address == b!._address && ReferenceEquals(a.State, b.State) : first == second;
    }

    public static bool operator !=(LuaReference? a, LuaReference? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other) || IsAlive && this == other as LuaReference;

    public sealed override int GetHashCode() => _address.GetHashCode();

    /// <summary>One that is released, or that belongs to another state, is nil.</summary>
    internal void Push(LuaStack stack)
    {
        if (_number != 0 && ReferenceEquals(stack.State, State)) stack.PushKept(_number);
        else stack.PushNil();
    }

    /// <summary>A visit whose first value is this one.</summary>
    internal LuaVisit Visit(int further = 0)
    {
        var visit = State.Visit(further);
        visit.Stack.PushKept(_number);
        return visit;
    }

    void Release()
    {
        if (_number != 0) State.Drop(_number);
        _number = 0;
    }
}
