using System;
using System.Reflection;

namespace Engine;

/// <summary>
/// An object on the Java side. Calls run on the caller's thread, and every failure is a <see cref="JavaException"/>. Arguments and
/// results are strings, ints, bools, floats, arrays of strings or ints, and objects.
/// </summary>
public class JavaObject : IDisposable
{
    readonly string _name;

    /// <summary>Where static members are looked for: the registered object or type.</summary>
    readonly object _class;

    readonly object? _target;
    bool _isDisposed;

    public JavaObject(string className, params object?[] arguments) : this(className, JavaRuntime.Find(className), null)
    {
        var values = Unwrap("new", arguments);
        _target = Guard(JavaMembers.Describe("new", values), () => Create(values));
    }

    private protected JavaObject(string name, object @class, object? target)
    {
        _name = name;
        _class = @class;
        _target = target;
    }

    public void Call(string method, params object?[] arguments) => Invoke<object>(_target, method, arguments);

    public T? Call<T>(string method, params object?[] arguments) => Invoke<T>(_target, method, arguments);

    public void CallStatic(string method, params object?[] arguments) => Invoke<object>(_class, method, arguments);

    public T? CallStatic<T>(string method, params object?[] arguments) => Invoke<T>(_class, method, arguments);

    public T? Get<T>(string field) => Read<T>(_target, field);

    public T? GetStatic<T>(string field) => Read<T>(_class, field);

    public void Dispose() => _isDisposed = true;

    /// <summary>Converts a value of the Java side for the client: plain values stay, objects are wrapped.</summary>
    internal static object? Wrap(object? value) => value switch
    {
        null => null,
        _ when JavaMembers.IsPlain(value) => value,
        object[] several => Array.ConvertAll(several, static one => (JavaObject?)Wrap(one)),
        _ => new JavaObject(value.GetType().Name, value.GetType(), value),
    };

    object?[] Unwrap(string method, object?[]? arguments) => Array.ConvertAll(JavaMembers.Listed(arguments), argument => argument switch
    {
        JavaClass { _isDisposed: false } java => java._class,
        JavaObject { _isDisposed: false } java => java._target,
        null or JavaProxy => argument,
        _ when JavaMembers.IsPlain(argument) => argument,
        _ => throw new JavaException($"{_name}.{method}: the Java side can't take {argument}"),
    });

    object? Create(object?[] values)
    {
        if (_class is not Type type) throw new MissingMethodException("there is only this one");
        // A Java string is represented by its constructor's argument, which may be null.
        if (type == typeof(string) && values is [null or string]) return values[0];
        var constructor = JavaMembers.Constructor(type, values) ?? throw new MissingMethodException("it can't be made of these");
        return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    T? Invoke<T>(object? target, string method, object?[] arguments)
    {
        var values = Unwrap(method, arguments);
        return Guard(JavaMembers.Describe(method, values), () =>
        {
            if (JavaMembers.Method(Existing(target), method, values) is not MethodInfo found)
            {
                if (target is not ICatchAll any) throw new MissingMethodException("there is no such method");
                return Result<T>(any.Invoke(method, values));
            }
            if (found.ReturnType == typeof(void) && typeof(T) != typeof(object)) throw new InvalidCastException("it has no result");
            return Result<T>(found.Invoke(target, BindingFlags.DoNotWrapExceptions, null, values, null));
        });
    }

    T? Read<T>(object? target, string field) => Guard(field, () =>
    {
        var property = JavaMembers.Field(Existing(target), field) ?? throw new MissingFieldException("there is no such field");
        return Result<T>(property.GetValue(target, BindingFlags.DoNotWrapExceptions, null, null, null));
    });

    static object Existing(object? target) => target ?? throw new InvalidOperationException("a class has static members only");

    static T? Result<T>(object? value) =>
        Wrap(value) is T result ? result
        : value is null && default(T) is null ? default
        : throw new InvalidCastException($"expected {typeof(T)}, found {JavaMembers.KindOf(value)}");

    T Guard<T>(string what, Func<T> act)
    {
        try
        {
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            return act();
        }
        catch (Exception e) { throw new JavaException($"{_name}.{what}: {e.Message}", e); }
    }
}
