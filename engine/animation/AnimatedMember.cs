using System;
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Reads and writes a saved member as up to four floats. The accessors are compiled on first use and cached, so playing a clip
/// needs no reflection.
/// </summary>
public sealed class AnimatedMember
{
    static readonly ConcurrentDictionary<SavedMember, AnimatedMember?> s_known = new();
    static readonly ConcurrentDictionary<(Type, string), AnimatedMember?> s_marked = new();
    static readonly ConcurrentDictionary<string, AnimatedMember> s_materials = new();

    /// <summary>An object's active flag, which isn't a member of any component.</summary>
    internal static readonly AnimatedMember Active = new(
        SavedKind.Bool,
        1,
        static o => new(((SceneObject)o).Active ? 1 : 0, 0, 0, 0),
        static (o, value) => ((SceneObject)o).SetActive(value.x >= 1));

    AnimatedMember(SavedKind kind, int width, Func<EngineObject, Vector4> read, Action<EngineObject, Vector4> write)
    {
        Kind = kind;
        Width = width;
        Read = read;
        Write = write;
    }

    public SavedKind Kind { get; }

    /// <summary>How many floats a value has; 0 for a sprite.</summary>
    public int Width { get; }

    public Func<EngineObject, Vector4> Read { get; }

    /// <summary>A flag becomes true at 1 or more; an integer is truncated.</summary>
    public Action<EngineObject, Vector4> Write { get; }

    internal Func<EngineObject, Sprite?>? ReadSprite { get; private init; }
    internal Action<EngineObject, Sprite?>? WriteSprite { get; private init; }

    /// <summary>A float property of all materials of a renderer. The first write gives the renderer its own copies of them.</summary>
    internal static AnimatedMember OfMaterials(string property) => s_materials.GetOrAdd(property, static name =>
    {
        PropertyId id = name;
        return new(
            SavedKind.Float,
            1,
            o => new(((Renderer)o).MaterialList is [var first, ..] && first ? first.GetFloat(id) : 0, 0, 0, 0),
            (o, value) => Set((Renderer)o, id, value.x));
    });

    /// <summary>
    /// Null when the class has neither a saved member of that name nor one marked <see cref="AnimatedAttribute"/>, or the member's type
    /// can't be animated.
    /// </summary>
    public static AnimatedMember? Of(Type type, string name) => SavedType.Of(type).Member(name) is { } member
        ? s_known.GetOrAdd(member, Compile)
        : s_marked.GetOrAdd((type, name), static key => FindMarked(key.Item1, key.Item2));

    static AnimatedMember? FindMarked(Type type, string name)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var property in type.GetProperties(any))
        {
            if (!property.IsDefined(typeof(AnimatedAttribute)) || SavedType.NameOf(property) != name) continue;
            return SavedType.KindOf(property.PropertyType) is { } kind ? Compile(new(property, property.PropertyType, kind, name)) : null;
        }
        return null;
    }

    static void Set(Renderer renderer, PropertyId id, float value)
    {
        for (var i = 0; i < renderer.MaterialList.Length; i++)
        {
            var material = renderer.Own(i);
            if (material) material.SetFloat(id, value);
        }
    }

    static AnimatedMember? Compile(SavedMember member) => member.Kind switch
    {
        SavedKind.Bool or SavedKind.Float => Numbers(member, 1),
        SavedKind.Int when member.Type == typeof(int) => Numbers(member, 1),
        SavedKind.Vector2 => Numbers(member, 2),
        SavedKind.Vector3 => Numbers(member, 3),
        SavedKind.Vector4 or SavedKind.Quaternion or SavedKind.Color or SavedKind.Rect => Numbers(member, 4),
        SavedKind.Reference when member.Type == typeof(Sprite) => new(member.Kind, 0, static _ => default, static (_, _) => { })
        {
            ReadSprite = Getter<Sprite?>(member),
            WriteSprite = Setter<Sprite?>(member),
        },
        _ => null,
    };

    static AnimatedMember Numbers(SavedMember member, int width) =>
        new(member.Kind, width, Getter<Vector4>(member), Setter<Vector4>(member));

    static Func<EngineObject, T> Getter<T>(SavedMember member)
    {
        var (method, il) = Begin(member, typeof(T), typeof(EngineObject));
        var result = il.DeclareLocal(typeof(T));
        il.Emit(OpCodes.Ldloca, result);
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Castclass, member.Info.DeclaringType!);
        if (member.Info is FieldInfo field) il.Emit(OpCodes.Ldfld, field);
        else il.Emit(OpCodes.Callvirt, ((PropertyInfo)member.Info).GetMethod!);
        if (member.Kind is SavedKind.Int or SavedKind.Bool)
        {
            il.Emit(OpCodes.Conv_R4);
            il.Emit(OpCodes.Stind_R4);
        }
        else il.Emit(OpCodes.Stobj, member.Type);
        il.Emit(OpCodes.Ldloc, result);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<EngineObject, T>>("");
    }

    /// <summary>All types but integers and flags consist of floats, so the vector's memory is reinterpreted as the member's type.</summary>
    static Action<EngineObject, T> Setter<T>(SavedMember member)
    {
        var (method, il) = Begin(member, null, typeof(EngineObject), typeof(T));
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Castclass, member.Info.DeclaringType!);
        il.Emit(OpCodes.Ldarga_S, (byte)2);
        if (member.Kind is SavedKind.Int or SavedKind.Bool) il.Emit(OpCodes.Ldind_R4);
        else il.Emit(OpCodes.Ldobj, member.Type);
        if (member.Kind == SavedKind.Int) il.Emit(OpCodes.Conv_I4);
        if (member.Kind == SavedKind.Bool)
        {
            // Computes value >= 1; NaN gives false.
            il.Emit(OpCodes.Ldc_R4, 1f);
            il.Emit(OpCodes.Clt_Un);
            il.Emit(OpCodes.Ldc_I4_0);
            il.Emit(OpCodes.Ceq);
        }
        if (member.Info is FieldInfo field) il.Emit(OpCodes.Stfld, field);
        else il.Emit(OpCodes.Callvirt, ((PropertyInfo)member.Info).SetMethod!);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<EngineObject, T>>("");
    }

    /// <summary>The method gets an unused first parameter, because a delegate is called fastest when it is bound to an object.</summary>
    static (DynamicMethod, ILGenerator) Begin(SavedMember member, Type? result, params Type[] parameters)
    {
        var module = typeof(AnimatedMember).Module;
        var method = new DynamicMethod(member.Name, result, [typeof(string), .. parameters], module, skipVisibility: true);
        return (method, method.GetILGenerator());
    }
}
