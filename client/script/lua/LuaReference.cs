using System;

namespace Scripting;

/// <summary>
/// Keeps a script's value alive for the host. Once it is released or its state has ended, it equals null and its methods do nothing. Two
/// references to the same value are equal.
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

    /// <summary>Releases the value now; otherwise the finalizer does, some time after the host has dropped this reference.</summary>
    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    public static bool operator ==(LuaReference? a, LuaReference? b)
    {
        var isFirstAlive = !ReferenceEquals(a, null) && a.IsAlive;
        var isSecondAlive = !ReferenceEquals(b, null) && b.IsAlive;
        if (!isFirstAlive || !isSecondAlive) return isFirstAlive == isSecondAlive;
        return a!._address == b!._address && ReferenceEquals(a.State, b.State);
    }

    public static bool operator !=(LuaReference? a, LuaReference? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other) || (IsAlive && this == other as LuaReference);

    public sealed override int GetHashCode() => _address.GetHashCode();

    /// <summary>Pushes the value; nil when it is released or belongs to another state.</summary>
    internal void Push(LuaStack stack)
    {
        if (_number != 0 && ReferenceEquals(stack.State, State)) stack.PushKept(_number);
        else stack.PushNil();
    }

    /// <summary>Begins a visit and pushes this value as its first.</summary>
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
