/*
 * Calls a method by name through a typed delegate, so reflection is needed only once, when the
 * message is built. Of closes one of two nested classes over the method's declaring type and its
 * parameter type. Call then runs the delegate directly if the static type of the value matches, or
 * else hands the boxed value to TryRun, which converts or refuses it. Both a refusal and an
 * exception end as a log line and false.
 */
using System;
using System.Reflection;

namespace Engine;

/// <summary>A marked method or setter of a class, ready to be called by its name.</summary>
public abstract class Message
{
    readonly string _name;

    Message(string name) => _name = name;

    /// <summary>The type of the method's parameter; null when it has none.</summary>
    public abstract Type? Parameter { get; }

    /// <summary>
    /// Calls it; a method without parameter gets no value. False, with a line in the log, when the value does not fit or the method
    /// fails.
    /// </summary>
    public bool Call<T>(EngineObject target, T value)
    {
        try
        {
            // Matches only if T is exactly the parameter type. A value passed as object usually
            // takes the other branch, where its runtime type decides.
            if (this is Taking<T> exact) exact.Run(target, value);
            else if (!TryRun(target, Parameter is null ? null : value))
            {
                // Parameter isn't null here, because a message without parameter accepts every
                // value.
                Log.Error($"{Describe(target)}: '{_name}' takes {Parameter!.Name}, given {value?.GetType().Name ?? "nothing"}");
                return false;
            }
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, Describe(target));
            return false;
        }
    }

    /// <summary>
    /// Expects a void method with at most one parameter, as Messages.Search checks; otherwise
    /// creating the delegate fails.
    /// </summary>
    internal static Message Of(string name, MethodInfo method)
    {
        var owner = method.DeclaringType!;
        var parameters = method.GetParameters();
        var type = parameters.Length == 0
            ? typeof(Plain<>).MakeGenericType(owner)
            : typeof(Taking<,>).MakeGenericType(owner, parameters[0].ParameterType);
        return (Message)Activator.CreateInstance(type, name, method)!;
    }

    internal static string Describe(EngineObject target) => target switch
    {
        Component component => component.Describe(),
        SceneObject o => o.Path,
        _ => $"{target.LastName}: {target.GetType().Name}",
    };

    protected abstract bool TryRun(object target, object? value);

    sealed class Plain<TOwner>(string name, MethodInfo method) : Message(name) where TOwner : class
    {
        /// <summary>
        /// Bound to no instance, so one cached message serves all targets.
        /// </summary>
        readonly Action<TOwner> _call = method.CreateDelegate<Action<TOwner>>();

        public override Type? Parameter => null;

        protected override bool TryRun(object target, object? value)
        {
            _call((TOwner)target);
            return true;
        }
    }

    abstract class Taking<TValue>(string name) : Message(name)
    {
        public override Type Parameter => typeof(TValue);
        public abstract void Run(object target, TValue value);

        protected override bool TryRun(object target, object? value)
        {
            // Scripts pass every number as a double.
            if (value is double number && value is not TValue) value = FromNumber(number);
            // Null passes only where the parameter type allows it: for string, but not for int.
            if (value is not TValue && (value is not null || default(TValue) is not null)) return false;
            Run(target, (TValue)value!);
            return true;
        }

        /// <summary>
        /// Enums come first, because their type code is that of the underlying integer. For int,
        /// 2.9 becomes 2; for byte, 300 throws, which Call logs.
        /// </summary>
        static object FromNumber(double number) => Type.GetTypeCode(typeof(TValue)) switch
        {
            _ when typeof(TValue).IsEnum => Enum.ToObject(typeof(TValue), checked((long)number)),
            TypeCode.Single => (float)number,
            >= TypeCode.SByte and <= TypeCode.UInt64 => Convert.ChangeType(Math.Truncate(number), typeof(TValue)),
            _ => number,
        };
    }

    sealed class Taking<TOwner, TValue>(string name, MethodInfo method) : Taking<TValue>(name) where TOwner : class
    {
        readonly Action<TOwner, TValue> _call = method.CreateDelegate<Action<TOwner, TValue>>();

        public override void Run(object target, TValue value) => _call((TOwner)target, value);
    }
}
