/*
 * Turns a script's functions into typed host delegates. Get looks for a live Callback by delegate
 * type, function address and table address, and otherwise makes one, whose constructor binds it to
 * the body compiled for that type. When the host invokes the delegate, the body begins a visit
 * through TryBegin, pushes the arguments, calls the function, reads the results and disposes the
 * visit. The delegate holds its Callback strongly while _made holds it weakly, so the host alone
 * decides how long it lives.
 */
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection.Emit;
using KZ;

namespace Scripting;

/// <summary>
/// Creates delegates that call a script's function. While the host holds a delegate, the same function returns that one; otherwise a
/// listener could never be removed.
/// </summary>
sealed class ScriptDelegates
{
    const int FewestBeforeTidying = 64;

    /// <summary>
    /// A body depends on the delegate type alone and gets its function from the Callback, so all
    /// instances can share it.
    /// </summary>
    [Lasting("A cache of compiled code")]
    static readonly ConcurrentDictionary<Type, DynamicMethod> s_bodies = new();

    // A live callback keeps its function and table alive, so their addresses can't have been reused.
    readonly Dictionary<(Type Type, nint Function, nint Self), WeakReference<Callback>> _made = [];
    int _tidyAt = FewestBeforeTidying;

    /// <summary>
    /// A null result stands for void and passes. A result by reference or as a span is refused,
    /// though parameters aren't tested for that here.
    /// </summary>
    public static bool CanMake(Type type)
    {
        var (parameters, result) = SignatureOf(type);
        return parameters.All(parameter => parameter.CanCross) && result is null or { CanCross: true, IsByRef: false, IsSpan: false };
    }

    /// <param name="self">The stack index of a table to pass as the function's first argument, or 0.</param>
    public Delegate Get(Type type, LuaStack stack, int function, int self = 0)
    {
        // The table is part of the key, so one function bound to two tables gives two delegates; 0
        // stands for no table.
        var key = (type, stack.AddressAt(function), self == 0 ? 0 : stack.AddressAt(self));
        // If the callback has been collected, the code goes on and overwrites its dead entry.
        if (_made.TryGetValue(key, out var known) && known.TryGetTarget(out var callback)) return callback.Delegate;
        if (_made.Count >= _tidyAt) Tidy();
        callback = new(type, new(stack, function), self == 0 ? null : new LuaTable(stack, self));
        _made[key] = new(callback);
        return callback.Delegate;
    }

    /// <summary>
    /// Delegates that the host still holds aren't touched, but the next Get for the same function
    /// makes a new one.
    /// </summary>
    public void Clear() => _made.Clear();

    void Tidy()
    {
        // Removing entries while enumerating a Dictionary is allowed in modern .NET; adding them
        // isn't.
        foreach (var (key, callback) in _made)
            if (!callback.TryGetTarget(out _)) _made.Remove(key);
        // Waiting until the number has doubled keeps the scans rare: 100 survivors put the next
        // one at 200, 10 put it at 64.
        _tidyAt = Math.Max(_made.Count * 2, FewestBeforeTidying);
    }

    static (Argument[] Parameters, Argument? Result) SignatureOf(Type type)
    {
        var invoke = type.GetMethod(nameof(Action.Invoke))!;
        return (Argument.OfParameters(invoke.GetParameters()), Argument.OfResult(invoke.ReturnType));
    }

    /// <summary>
    /// Compiles the delegate's body: if the function is alive, it pushes the arguments, calls it, and reads the result and the out
    /// parameters.
    /// </summary>
    static DynamicMethod BodyOf(Type type)
    {
        // GetOrAdd stores nothing when this throws, so each further attempt for the type fails in
        // the same way.
        if (!CanMake(type)) throw new NotSupportedException($"A script can't serve as {type.Name}");
        var (parameters, returned) = SignatureOf(type);
        // The Callback comes first, so the delegate's parameter i is argument i + 1 in the IL.
        Type[] signature = [typeof(Callback), .. parameters.Select(p => p.IsByRef ? p.Declared.MakeByRefType() : p.Declared)];
        var body = new DynamicMethod(type.Name, returned?.Declared, signature, typeof(Callback).Module, skipVisibility: true);
        var il = body.GetILGenerator();
        var visit = il.DeclareLocal(typeof(LuaVisit));
        var result = returned == null ? null : il.DeclareLocal(returned.Declared);
        var end = il.DefineLabel();

        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldc_I4, parameters.Length);
        il.Emit(OpCodes.Ldloca, visit);
        il.CallHelper(typeof(Callback), nameof(Callback.TryBegin));
        // Leaves before the try block, so a visit that never began isn't disposed and the result
        // keeps its default.
        il.Emit(OpCodes.Brfalse, end);
        il.BeginExceptionBlock();
        EmitArguments(il, visit, parameters);
        EmitCall(il, visit, parameters, result);
        il.BeginFinallyBlock();
        il.Emit(OpCodes.Ldloca, visit);
        il.CallHelper(typeof(LuaVisit), nameof(LuaVisit.Dispose));
        il.EndExceptionBlock();
        il.MarkLabel(end);
        // The result waits in a local because the evaluation stack doesn't survive leaving a try
        // block.
        if (result != null) il.Emit(OpCodes.Ldloc, result);
        il.Emit(OpCodes.Ret);
        return body;
    }

    static void EmitArguments(ILGenerator il, LocalBuilder visit, Argument[] parameters)
    {
        for (short i = 0; i < parameters.Length; i++)
        {
            if (!parameters[i].IsGiven) continue;
            il.Emit(OpCodes.Ldloca, visit);
            il.Emit(OpCodes.Ldarg, (short)(i + 1));
            // This must leave a value of the Carried type, for which Push is instantiated.
            il.Carry(parameters[i]);
            il.CallHelper(typeof(Callback), nameof(Callback.Push), parameters[i].Carried);
        }
    }

    /// <summary>
    /// If the call reports false, no result is read: the local keeps its default, and the
    /// by-reference parameters aren't written.
    /// </summary>
    static void EmitCall(ILGenerator il, LocalBuilder visit, Argument[] parameters, LocalBuilder? result)
    {
        var cutShort = il.DefineLabel();
        var number = 0;
        il.Emit(OpCodes.Ldloca, visit);
        il.Emit(OpCodes.Ldc_I4, parameters.Count(parameter => parameter.IsReturned) + (result == null ? 0 : 1));
        il.CallHelper(typeof(LuaVisit), nameof(LuaVisit.Call));
        il.Emit(OpCodes.Brfalse, cutShort);
        if (result != null)
        {
            EmitResult(result.LocalType);
            il.Emit(OpCodes.Stloc, result);
        }
        for (short i = 0; i < parameters.Length; i++)
        {
            if (!parameters[i].IsReturned) continue;
            // The address is loaded before the value because stobj expects it underneath.
            il.Emit(OpCodes.Ldarg, (short)(i + 1));
            EmitResult(parameters[i].Declared);
            il.Emit(OpCodes.Stobj, parameters[i].Declared);
        }
        il.MarkLabel(cutShort);

        void EmitResult(Type type)
        {
            il.Emit(OpCodes.Ldloca, visit);
            // Results are numbered from 0 while emitting: the return value takes 0 if there is
            // one, and the returned parameters follow in order.
            il.Emit(OpCodes.Ldc_I4, number++);
            il.CallHelper(typeof(LuaVisit), nameof(LuaVisit.Result), type);
        }
    }

    /// <summary>The target of such a delegate.</summary>
    sealed class Callback
    {
        readonly LuaFunction _function;
        readonly LuaTable? _self;

        public Callback(Type type, LuaFunction function, LuaTable? self)
        {
            _function = function;
            _self = self;
            Delegate = s_bodies.GetOrAdd(type, BodyOf).CreateDelegate(type, this);
        }

        public Delegate Delegate { get; }

        public static void Push<T>(in LuaVisit visit, T value) => visit.Stack.Push(value);

        public bool TryBegin(int arguments, out LuaVisit visit)
        {
            visit = default;
            if (_function == null) return false;
            visit = _function.Visit(arguments);
            // Pushed before the body pushes anything, so the table becomes the function's first
            // argument.
            if (_self != null) _self.Push(visit.Stack);
            return true;
        }
    }
}
