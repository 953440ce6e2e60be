using System;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Scripting;

/// <summary>Describes how a parameter or a result is passed between C# and Lua. A span is passed as an array.</summary>
sealed class Argument
{
    public Argument(Type declared)
    {
        IsByRef = declared.IsByRef;
        Declared = IsByRef ? declared.GetElementType()! : declared;
        var generic = Declared.IsGenericType ? Declared.GetGenericTypeDefinition() : null;
        IsSpan = !IsByRef && (generic == typeof(Span<>) || generic == typeof(ReadOnlySpan<>));
        IsFilled = generic == typeof(Span<>);
        Carried = IsSpan ? Declared.GenericTypeArguments[0].MakeArrayType() : Declared;
    }

    public Argument(ParameterInfo parameter) : this(parameter.ParameterType)
    {
        IsGiven = !(IsByRef && parameter.IsOut);
        IsReturned = IsByRef && !parameter.IsIn;
        IsOptional = parameter.IsOptional;
        if (IsOptional && CanCross) Default = DefaultOf(parameter);
    }

    /// <summary>The declared type, without its <c>ref</c>.</summary>
    public Type Declared { get; }

    /// <summary>The type that crosses: the declared one, or for a span its array type.</summary>
    public Type Carried { get; }

    public bool IsByRef { get; }
    public bool IsSpan { get; }

    /// <summary>True for a span that the method may write. A table passed for it receives the new values.</summary>
    public bool IsFilled { get; }

    /// <summary>True when the script passes it; false for an out parameter.</summary>
    public bool IsGiven { get; } = true;

    /// <summary>True for out and ref parameters, which are returned as extra results.</summary>
    public bool IsReturned { get; }

    public bool IsOptional { get; }
    public object? Default { get; }

    public bool CanCross => Crossing.Exists(Carried);

    /// <summary>Used to choose an overload, and for calls through reflection.</summary>
    public Crossing Crossing => field ??= Carried.IsEnum ? new BoxedEnumCrossing(Carried) : Crossing.For(Carried);

    public static Argument[] OfParameters(ParameterInfo[] parameters) =>
        Array.ConvertAll(parameters, static parameter => new Argument(parameter));

    /// <summary>Null for <c>void</c>.</summary>
    public static Argument? OfResult(Type returned) => returned == typeof(void) ? null : new(returned);

    object? DefaultOf(ParameterInfo parameter)
    {
        var plain = Nullable.GetUnderlyingType(Carried) ?? Carried;
        return (parameter.HasDefaultValue ? parameter.DefaultValue : null) switch
        {
            null => Carried.IsValueType && plain == Carried ? RuntimeHelpers.GetUninitializedObject(Carried) : null,
            var number when plain.IsEnum => Enum.ToObject(plain, number),
            var value => value,
        };
    }
}
