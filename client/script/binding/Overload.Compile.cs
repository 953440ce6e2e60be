/*
 * Builds an IL method that makes one overload's call directly, typed from end to end. Compile
 * emits the steps in the order in which they run: read the Lua arguments into locals, load the
 * target, load the locals, call the member, push the results and return their number. The Emit
 * methods run once, while compiling; the small generic helpers after them run at each call,
 * because the IL calls them. The finished delegate goes into _compiled, which Run reads before it
 * falls back to reflection.
 */
using System;
using System.Reflection;
using System.Reflection.Emit;
using System.Threading;
using KZ;

namespace Scripting;

// Compiles an accessor that does the same as the call through reflection, without boxing or an array of arguments.
sealed partial class Overload
{
    [Lasting("Counts compiled code, which outlives a run")]
    static int s_compiledCount;

    /// <summary>
    /// Runs on a pool thread through TryCompile, or on the caller's own thread when RunCold meets a
    /// span.
    /// </summary>
    public void Compile()
    {
        // Argument 0 is this overload, bound by CreateDelegate, and argument 1 the stack. Skipping
        // visibility lets the IL call the private helpers.
        var method = new DynamicMethod(
            _member.Name, typeof(int), [typeof(Overload), typeof(LuaStack)], typeof(Overload).Module, skipVisibility: true);
        var il = method.GetILGenerator();
        EmitReturnWithoutStack(il);
        var locals = EmitArguments(il);
        var result = _result == null ? null : il.DeclareLocal(_result.Carried);

        if (_target != null) EmitTarget(il);
        for (var i = 0; i < locals.Length; i++)
        {
            il.Emit(_parameters[i].IsByRef ? OpCodes.Ldloca : OpCodes.Ldloc, locals[i]);
            // A span that was read as an array is wrapped only here; a borrowed one already has
            // the declared type.
            if (_parameters[i].IsSpan && locals[i].LocalType.IsArray)
                il.Emit(OpCodes.Newobj, _parameters[i].Declared.GetConstructor([locals[i].LocalType])!);
        }
        EmitMember(il);
        if (result != null)
        {
            // The helpers that push want the stack below the value, but the member leaves its
            // result on top, so it goes through a local.
            il.Carry(_result!);
            il.Emit(OpCodes.Stloc, result);
        }
        EmitResults(il, result, locals);

        var compiled = method.CreateDelegate<HostFunction>(this);
        compiled(default);
        // Published only after the first call has returned, so other threads go on through
        // reflection until the code is ready.
        Volatile.Write(ref _compiled, compiled);
        Interlocked.Increment(ref s_compiledCount);
    }

    // The JIT runs at the first call. A call without a stack returns at once, so Compile can trigger the JIT on its own thread.
    static void EmitReturnWithoutStack(ILGenerator il)
    {
        var work = il.DefineLabel();
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldfld, typeof(LuaStack).GetField(nameof(LuaStack.L))!);
        il.Emit(OpCodes.Brtrue, work);
        il.Emit(OpCodes.Ldc_I4_0);
        il.Emit(OpCodes.Ret);
        il.MarkLabel(work);
    }

    /// <summary>
    /// Declares a local for each parameter, but only given ones use up a Lua index. If the second
    /// of three isn't given and _first is 1, the first reads index 1 and the third index 2.
    /// </summary>
    LocalBuilder[] EmitArguments(ILGenerator il)
    {
        var locals = new LocalBuilder[_parameters.Length];
        var index = _first;
        for (var i = 0; i < locals.Length; i++)
        {
            var parameter = _parameters[i];
            var isRest = _rest != null && i == locals.Length - 1;
            var borrows = parameter.Declared == typeof(ReadOnlySpan<byte>) && !isRest;
            locals[i] = il.DeclareLocal(borrows ? parameter.Declared : parameter.Carried);
            // The local keeps its zeroed value, for the member to fill through its address if it
            // is by reference.
            if (!parameter.IsGiven) continue;
            EmitPlace(il, index++);
            if (isRest) il.CallHelper(typeof(Overload), nameof(TakeRest), _rest!.Carried);
            else if (borrows) il.CallHelper(typeof(Overload), nameof(Borrow));
            else if (!parameter.IsOptional) il.CallHelper(typeof(Overload), nameof(Take), parameter.Carried);
            else
            {
                // TakeOptional needs the overload and the parameter's position in _parameters,
                // which differs from the Lua index, to find the default.
                il.Emit(OpCodes.Ldarg_0);
                il.Emit(OpCodes.Ldc_I4, i);
                il.CallHelper(typeof(Overload), nameof(TakeOptional), parameter.Carried);
            }
            il.Emit(OpCodes.Stloc, locals[i]);
        }
        return locals;
    }

    void EmitTarget(ILGenerator il)
    {
        EmitPlace(il, 1);
        if (_valueTarget != null)
        {
            // A member of a struct needs an address, so the value read from Lua is stored in a
            // local, and the call works on that copy.
            var copy = il.DeclareLocal(_target!);
            il.CallHelper(typeof(Overload), nameof(Take), _target!);
            il.Emit(OpCodes.Stloc, copy);
            il.Emit(OpCodes.Ldloca, copy);
            return;
        }
        il.CallHelper(typeof(Overload), nameof(Held));
        // A struct is modified in place, inside its box.
        if (_member.DeclaringType!.IsValueType && _member.DeclaringType == _target) il.Emit(OpCodes.Unbox, _target);
        else il.Emit(OpCodes.Castclass, _member.DeclaringType);
    }

    void EmitMember(ILGenerator il)
    {
        switch (_member)
        {
            case MethodInfo method:
                il.Emit(method.IsStatic || method.DeclaringType!.IsValueType ? OpCodes.Call : OpCodes.Callvirt, method);
                break;
            case ConstructorInfo constructor:
                il.Emit(OpCodes.Newobj, constructor);
                break;
            // AddForms gives a field that is written no result, so a missing result selects the
            // store.
            case FieldInfo field when _result == null:
                il.Emit(field.IsStatic ? OpCodes.Stsfld : OpCodes.Stfld, field);
                break;
            // A constant has no storage to load from, which is why RunCold queues no literal
            // field.
            case FieldInfo field:
                il.Emit(field.IsStatic ? OpCodes.Ldsfld : OpCodes.Ldfld, field);
                break;
        }
    }

    /// <summary>
    /// The order is the result first, then the returned parameters as declared. The index must
    /// advance just as in EmitArguments, or Fill would write to another argument's table.
    /// </summary>
    void EmitResults(ILGenerator il, LocalBuilder? result, LocalBuilder[] locals)
    {
        var count = 0;
        var index = _first;
        if (result != null) EmitPush(result);
        for (var i = 0; i < locals.Length; i++)
        {
            var parameter = _parameters[i];
            if (parameter.IsReturned) EmitPush(locals[i]);
            if (parameter.IsFilled)
            {
                EmitPlace(il, index);
                il.Emit(OpCodes.Ldloc, locals[i]);
                il.CallHelper(typeof(Overload), nameof(Fill), parameter.Carried.GetElementType()!);
            }
            if (parameter.IsGiven) index++;
        }
        il.Emit(OpCodes.Ldc_I4, count);
        il.Emit(OpCodes.Ret);

        void EmitPush(LocalBuilder local)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldloc, local);
            // The count rises while emitting, so it ends up as a constant in the IL: a result and
            // one returned parameter give 2.
            il.CallHelper(typeof(Overload), count++ == 0 ? nameof(Push) : nameof(PushFurther), local.LocalType);
        }
    }

    static void EmitPlace(ILGenerator il, int index)
    {
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldc_I4, index);
    }

    static object Held(LuaStack stack, int index) => stack.State.Objects.Held(stack, index);

    static T Take<T>(LuaStack stack, int index) => Crossing<T>.Instance.Take(stack, index);

    /// <summary>
    /// Only an index past the top means the default. An explicit nil is within the top and goes to
    /// Take.
    /// </summary>
    static T TakeOptional<T>(LuaStack stack, int index, Overload overload, int parameter) =>
        index <= stack.Top ? Take<T>(stack, index) : (T)overload._parameters[parameter].Default!;

    /// <summary>
    /// With the top at 5 and index 3, it takes 5 - 3 + 1 = 3 values. Omitted optional parameters
    /// can put the index well past the top, where that sum would be negative, hence the test.
    /// </summary>
    static T[] TakeRest<T>(LuaStack stack, int index)
    {
        T[] rest = index > stack.Top ? [] : new T[stack.Top - index + 1];
        for (var i = 0; i < rest.Length; i++) rest[i] = Take<T>(stack, index + i);
        return rest;
    }

    /// <summary>
    /// Anything but a string, such as nil or a number, gives an empty span.
    /// </summary>
    static ReadOnlySpan<byte> Borrow(LuaStack stack, int index) => stack.TypeAt(index) == LuaType.String ? stack.Bytes(index) : default;

    static void Push<T>(LuaStack stack, T value) => stack.Push(value);

    static void PushFurther<T>(LuaStack stack, T value)
    {
        stack.Reserve(4);
        stack.Push(value);
    }

    /// <summary>
    /// Copies the array back into the caller's table, element 0 to key 1. Keys beyond the array's
    /// length stay as they were.
    /// </summary>
    static void Fill<T>(LuaStack stack, int index, T[] values)
    {
        if (stack.TypeAt(index) != LuaType.Table) return;
        for (var i = 0; i < values.Length; i++)
        {
            stack.Push(values[i]);
            stack.RawSet(index, i + 1);
        }
    }
}
