/*
 * Extends the direct crossing of a value type so that it also accepts whatever the type's implicit
 * operators can convert. Crossing.For passes each direct crossing through Around, which returns it
 * unchanged when no operator applies. Otherwise Converting tries the direct crossing first and
 * then one Way per operator, in order; pushing is always direct.
 */
using System;
using System.Linq;
using System.Reflection;
using Engine;

namespace Scripting;

/// <summary>
/// Applies C#'s implicit conversions to script values: a string for a <see cref="PropertyId"/>, a 2D vector for a 3D one.
/// </summary>
static class Conversions
{
    // A conversion operator may also be declared in its source type.
    static readonly Type[] s_sources = [typeof(Vector2), typeof(Vector4), typeof(Color), typeof(Color32), typeof(LayerMask)];

    public static Crossing Around(Crossing direct, Type type)
    {
        // Of the core library's value types only int goes on, because a type in s_sources may
        // declare an operator that returns it.
        if (!type.IsValueType || type.IsEnum || (type != typeof(int) && type.Assembly == typeof(object).Assembly)) return direct;
        // Distinct matters when the type is itself in s_sources: its operators would be listed
        // twice. The return type filters out operators that lead away from the type.
        MethodInfo[] operators = [.. s_sources.Prepend(type).Distinct()
            .SelectMany(owner => owner.GetMember("op_Implicit", BindingFlags.Public | BindingFlags.Static).Cast<MethodInfo>())
            .Where(method => method.ReturnType == type && Crossing.Exists(SourceOf(method)))];
        if (operators.Length == 0) return direct;
        return (Crossing)Activator.CreateInstance(typeof(Converting<>).MakeGenericType(type), direct, operators)!;
    }

    static Type SourceOf(MethodInfo method) => method.GetParameters()[0].ParameterType;

    sealed class Converting<T>(Crossing<T> direct, MethodInfo[] operators) : Crossing<T>
    {
        readonly Way<T>[] _ways = Array.ConvertAll(operators,
            method => (Way<T>)Activator.CreateInstance(typeof(Way<,>).MakeGenericType(SourceOf(method), typeof(T)), method)!);

        public override string Expected => direct.Expected;

        public override int Fit(LuaStack stack, int index)
        {
            var cost = direct.Fit(stack, index);
            if (cost >= 0) return cost;
            return WayFor(stack, index) == null ? Misfit : Converted;
        }

        /// <summary>
        /// Chooses again by the same order as Fit, so it relies on Fit having accepted this value;
        /// otherwise WayFor gives null.
        /// </summary>
        public override T Take(LuaStack stack, int index) =>
            direct.Fit(stack, index) >= 0 ? direct.Take(stack, index) : WayFor(stack, index)!.Take(stack, index);

        public override void Push(LuaStack stack, T value) => direct.Push(stack, value);

        Way<T>? WayFor(LuaStack stack, int index)
        {
            // A source that is a class may accept nil as null, and the operator would then be
            // called with null.
            if (stack.TypeAt(index) <= LuaType.Nil) return null;
            foreach (var way in _ways)
                if (way.Fits(stack, index)) return way;
            return null;
        }
    }

    abstract class Way<T>
    {
        public abstract bool Fits(LuaStack stack, int index);
        public abstract T Take(LuaStack stack, int index);
    }

    sealed class Way<TSource, T>(MethodInfo method) : Way<T>
    {
        /// <summary>
        /// Direct rather than For, so conversions don't chain, and two types that convert to each
        /// other don't build each other's crossings without end.
        /// </summary>
        readonly Crossing<TSource> _source = (Crossing<TSource>)Crossing.Direct(typeof(TSource));
        readonly Func<TSource, T> _convert = method.CreateDelegate<Func<TSource, T>>();

        public override bool Fits(LuaStack stack, int index) => _source.Fit(stack, index) >= 0;
        public override T Take(LuaStack stack, int index) => _convert(_source.Take(stack, index));
    }
}
