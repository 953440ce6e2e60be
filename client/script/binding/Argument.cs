using System;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Scripting;

/// <summary>A parameter or a result as it crosses. A span crosses as an array.</summary>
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

    /// <summary>Without its <c>ref</c>.</summary>
    public Type Declared { get; }

    public Type Carried { get; }
    public bool IsByRef { get; }
    public bool IsSpan { get; }

    /// <summary>A span that the method may write: a table given for it gets the new values.</summary>
    public bool IsFilled { get; }

    /// <summary>False for an out parameter.</summary>
    public bool IsGiven { get; } = true;

    /// <summary>Out and ref parameters come back as further results.</summary>
    public bool IsReturned { get; }

    public bool IsOptional { get; }
    public object? Default { get; }

    public bool CanCross => Crossing.Exists(Carried);

    /// <summary>For choosing an overload, and for the road through reflection.</summary>
    public Crossing Crossing => field ??= Carried.IsEnum ? new BoxedEnumCrossing(Carried) : Crossing.For(Carried);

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
