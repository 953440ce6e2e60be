using System;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine;

namespace Scripting;

/// <summary>
/// One way to call a method or a constructor, or to access a field. The first calls go through reflection. An overload that is called
/// often is compiled on a pool thread, because compiling takes as long as a few hundred such calls.
/// </summary>
sealed partial class Overload
{
    const int CallsBeforeCompiling = 40;

    readonly MemberInfo _member;

    /// <summary>The class of the object that it is called on; null when it takes none.</summary>
    readonly Type? _target;

    readonly Argument[] _parameters, _given;
    readonly Argument? _result;

    /// <summary>The element of a <c>params</c> parameter that takes all remaining arguments; otherwise null.</summary>
    readonly Argument? _rest;

    readonly int _first, _required, _surcharge;
    readonly Crossing? _valueTarget;
    HostFunction? _compiled;
    int _calls;

    Overload(MemberInfo member, Type? target, Argument[] parameters, Argument? result, bool spreads = false, int surcharge = 0)
    {
        _member = member;
        _target = target;
        _parameters = parameters;
        _result = result;
        _surcharge = surcharge;
        IsStatic = target == null;
        _first = target == null ? 1 : 2;
        _valueTarget = target is { IsValueType: true } ? ValueTables.CrossingOf(target) : null;
        _rest = spreads ? new(parameters[^1].Carried.GetElementType()!) : null;
        _given = Array.FindAll(spreads ? parameters[..^1] : parameters, static parameter => parameter.IsGiven);
        _required = Array.FindLastIndex(_given, static parameter => !parameter.IsOptional) + 1;
    }

    /// <summary>How many accessors this process has compiled.</summary>
    public static int CompiledCount => s_compiledCount;

    public int ResultCount => (_result == null ? 0 : 1) + Array.FindAll(_parameters, static parameter => parameter.IsReturned).Length;

    public bool IsStatic { get; private init; }

    /// <summary>Adds nothing for a member with pointers or open type parameters, and two forms for one with <c>params</c>.</summary>
    public static void AddForms(List<Overload> forms, Type owner, MemberInfo member, bool writes)
    {
        if (member is FieldInfo field)
        {
            var value = new Argument(field.FieldType);
            if (value.CanCross) forms.Add(new(field, field.IsStatic ? null : owner, writes ? [value] : [], writes ? null : value));
        }
        if (member is not MethodBase { ContainsGenericParameters: false } method) return;
        var declared = method.GetParameters();
        var parameters = Argument.OfParameters(declared);
        var result = Argument.OfResult((method as MethodInfo)?.ReturnType ?? owner);
        if (result is { CanCross: false } || !Array.TrueForAll(parameters, static parameter => parameter.CanCross)) return;
        var target = method.IsStatic || method.IsConstructor ? null : owner;
        var spreads = declared is [.., var last] && parameters[^1].Carried.IsArray
            && (last.IsDefined(typeof(ParamArrayAttribute)) || last.IsDefined(typeof(ParamCollectionAttribute)));
        // The form that takes the array as one argument costs more, so a table passed for "params object[]" is one element.
        if (spreads) forms.Add(new(method, target, parameters, result, spreads: true, surcharge: 1));
        forms.Add(new(method, target, parameters, result, surcharge: spreads ? 2 : 0));
    }

    /// <summary>Offers a static method as an instance member of its first argument.</summary>
    public static Overload WithTargetFirst(MethodInfo method) =>
        new(method, null, Argument.OfParameters(method.GetParameters()), Argument.OfResult(method.ReturnType)) { IsStatic = false };

    /// <summary>
    /// The cost of calling this overload: the lower the better, negative when it can't take the arguments. Their types are compared first,
    /// then how many parameters are left to their defaults.
    /// </summary>
    public int Fit(LuaStack stack, int count)
    {
        var arguments = count - _first + 1;
        if (arguments < _required || (arguments > _given.Length && _rest == null)) return Crossing.Misfit;
        if (_target != null && !TargetFits(stack)) return Crossing.Misfit;
        var sum = 0;
        for (var i = 0; i < arguments; i++)
        {
            var cost = (i < _given.Length ? _given[i] : _rest!).Crossing.Fit(stack, _first + i);
            if (cost < 0) return Crossing.Misfit;
            sum += cost;
        }
        return sum * 64 + Math.Max(_given.Length - arguments, 0) * 4 + _surcharge;
    }

    public int Run(LuaStack stack) => _compiled is { } compiled ? compiled(stack) : RunCold(stack);

    bool TargetFits(LuaStack stack) => _valueTarget != null
        ? _valueTarget.Fit(stack, 1) >= 0
        : stack.State.Objects.At(stack, 1) is { } target && (target.GetType() == _target || _target!.IsInstanceOfType(target));

    int RunCold(LuaStack stack)
    {
        // Reflection can't pass a span.
        if (_calls == 0 && (_result is { IsSpan: true } || Array.Exists(_parameters, static parameter => parameter.IsSpan)))
        {
            Compile();
            return _compiled!(stack);
        }
        if (++_calls == CallsBeforeCompiling && _member is not FieldInfo { IsLiteral: true })
            ThreadPool.UnsafeQueueUserWorkItem(static overload => overload.TryCompile(), this, preferLocal: false);

        var values = TakeBoxed(stack);
        var result = Reflect(_target == null ? null : _valueTarget?.TakeBoxed(stack, 1) ?? stack.State.Objects.Held(stack, 1), values);
        stack.Reserve(values.Length + 4);
        var top = stack.Top;
        if (_result != null) stack.Push(result);
        for (var i = 0; i < values.Length; i++)
            if (_parameters[i].IsReturned) stack.Push(values[i]);
        return stack.Top - top;
    }

    // An exception on a pool thread would end the process. After a failure the calls just go on through reflection.
    void TryCompile()
    {
        try { Compile(); }
        catch (Exception e) { MainThread.Post(() => Log.Exception(e, $"compiling {_member.DeclaringType}.{_member.Name}")); }
    }

    object?[] TakeBoxed(LuaStack stack)
    {
        var values = new object?[_parameters.Length];
        var index = _first;
        var top = stack.Top;
        for (var i = 0; i < values.Length; i++)
        {
            var parameter = _parameters[i];
            if (_rest != null && i == values.Length - 1)
            {
                var rest = Array.CreateInstanceFromArrayType(parameter.Carried, Math.Max(top - index + 1, 0));
                for (var k = 0; k < rest.Length; k++) rest.SetValue(_rest.Crossing.TakeBoxed(stack, index + k), k);
                values[i] = rest;
            }
            else if (parameter.IsGiven)
            {
                values[i] = index <= top ? parameter.Crossing.TakeBoxed(stack, index) : parameter.Default;
                index++;
            }
        }
        return values;
    }

    // The invoker isn't cached: at its second call it would compile its own stub, on the main thread.
    object? Reflect(object? target, Span<object?> values)
    {
        switch (_member)
        {
            case MethodInfo method:
                return MethodInvoker.Create(method).Invoke(target, values);
            case ConstructorInfo constructor:
                return ConstructorInvoker.Create(constructor).Invoke(values);
            case FieldInfo field when _result == null:
                field.SetValue(target, values[0]);
                return null;
            default:
                return ((FieldInfo)_member).GetValue(target);
        }
    }
}
