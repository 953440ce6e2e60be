using System;
using System.Linq;
using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Compiled access to the saved members of one class. Instances are passed by the place where they stand: a struct itself,
/// a class by the variable that holds it. So one method serves a single value as well as the elements of an array.
/// </summary>
sealed class SavedCode
{
    public delegate void Reading(TreeReader reader, ref byte first, int count, int member);
    public delegate void Copying(ref byte source, ref byte target);

    static readonly Type s_place = typeof(byte).MakeByRefType();

    /// <summary>Those asked for last, at a place given by their class: looking one up costs more than copying a small component.</summary>
    static readonly SavedCode?[] s_recent = new SavedCode?[256];

    readonly SavedType _type;
    bool _prepared;

    public SavedCode(SavedType type)
    {
        _type = type;
        Type = type.Type;
        Hooked = type.Type.IsAssignableTo(typeof(ISavedHooks));
        if (!type.Type.IsValueType) New = EmitNew();
        Read = EmitRead();
        Copy = EmitCopy();
    }

    public static SavedCode Of(object instance)
    {
        var type = instance.GetType();
        ref var recent = ref s_recent[(type.TypeHandle.Value >> 4) & 255];
        return recent is { } code && code.Type == type ? code : recent = SavedType.Of(type).Code;
    }

    public Type Type { get; }
    public bool Hooked { get; }

    /// <summary>Makes an instance; for classes only.</summary>
    public Func<object> New { get; } = null!;

    /// <summary>Reads one member, by its number, of instances that stand side by side.</summary>
    public Reading Read { get; }

    /// <summary>Takes all members over from one instance to another; what belongs to them is copied as well.</summary>
    public Copying Copy { get; }

    /// <summary>Compiles as well what the members are made of.</summary>
    public void Prepare()
    {
        if (_prepared) return;
        _prepared = true;
        foreach (var member in _type.Members)
            if ((SavedType.ElementOf(member.Type) ?? member.Type) is { IsAbstract: false } type && SavedType.KindOf(type) == SavedKind.Record)
                SavedType.Of(type).Code.Prepare();
    }

    Func<object> EmitNew()
    {
        var constructor = Type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)
            ?? throw new InvalidOperationException($"{Type} can't be made: it has no constructor without parameters");
        var (method, il) = Begin("New", typeof(object));
        il.Emit(OpCodes.Newobj, constructor);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Func<object>>(this);
    }

    Reading EmitRead()
    {
        var (method, il) = Begin("Read", null, typeof(TreeReader), s_place, typeof(int), typeof(int));
        Label loop = il.DefineLabel(), next = il.DefineLabel(), end = il.DefineLabel();
        Label[] cases = [.. _type.Members.Select(_ => il.DefineLabel())];
        il.MarkLabel(loop);
        il.Emit(OpCodes.Ldarg_3);
        il.Emit(OpCodes.Brfalse, end);
        il.Emit(OpCodes.Ldarg_S, (byte)4);
        il.Emit(OpCodes.Switch, cases);
        il.Emit(OpCodes.Br, next);
        foreach (var (member, label) in _type.Members.Zip(cases))
        {
            il.MarkLabel(label);
            LoadOwner(il, OpCodes.Ldarg_2);
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Call, TreeReader.MethodFor(member.Type));
            Store(il, member);
            il.Emit(OpCodes.Br, next);
        }
        il.MarkLabel(next);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Sizeof, Type);
        il.Emit(OpCodes.Add);
        il.Emit(OpCodes.Starg_S, (byte)2);
        il.Emit(OpCodes.Ldarg_3);
        il.Emit(OpCodes.Ldc_I4_1);
        il.Emit(OpCodes.Sub);
        il.Emit(OpCodes.Starg_S, (byte)3);
        il.Emit(OpCodes.Br, loop);
        il.MarkLabel(end);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Reading>(this);
    }

    Copying EmitCopy()
    {
        var (method, il) = Begin("Copy", null, s_place, s_place);
        foreach (var member in _type.Members)
        {
            LoadOwner(il, OpCodes.Ldarg_2);
            LoadOwner(il, OpCodes.Ldarg_1);
            if (member.Info is FieldInfo field) il.Emit(OpCodes.Ldfld, field);
            else Call(il, ((PropertyInfo)member.Info).GetMethod!);
            if (TreeCopier.MethodFor(member.Type) is { } copy) il.Emit(OpCodes.Call, copy);
            Store(il, member);
        }
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Copying>(this);
    }

    /// <summary>Calls through a delegate are quickest when it is bound to an object, so the method takes one first, though it needs none.</summary>
    (DynamicMethod, ILGenerator) Begin(string name, Type? result, params Type[] parameters)
    {
        var method = new DynamicMethod($"{name} {Type.Name}", result, [typeof(SavedCode), .. parameters], typeof(SavedCode).Module, skipVisibility: true);
        return (method, method.GetILGenerator());
    }

    void LoadOwner(ILGenerator il, OpCode place)
    {
        il.Emit(place);
        if (!Type.IsValueType) il.Emit(OpCodes.Ldind_Ref);
    }

    void Store(ILGenerator il, SavedMember member)
    {
        if (member.Info is FieldInfo field) il.Emit(OpCodes.Stfld, field);
        else Call(il, ((PropertyInfo)member.Info).SetMethod!);
    }

    void Call(ILGenerator il, MethodInfo accessor) => il.Emit(Type.IsValueType ? OpCodes.Call : OpCodes.Callvirt, accessor);
}
