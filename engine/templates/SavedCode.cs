using System;
using System.Linq;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Compiled access to the saved members of one class. Instances are passed by reference: to a struct itself, or to the
/// variable that holds an object. So one method serves a single value as well as the elements of an array.
/// </summary>
sealed class SavedCode
{
    public delegate void Reading(TreeReader reader, ref byte first, int count, int member);
    public delegate void Copying(ref byte source, ref byte target);

    static readonly Type s_place = typeof(byte).MakeByRefType();

    /// <summary>A small cache, indexed by type handle: the dictionary look-up costs more than copying a small component.</summary>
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
        var code = recent;
        if (code is null || code.Type != type) recent = code = SavedType.Of(type).Code;
        return code;
    }

    public Type Type { get; }
    public bool Hooked { get; }

    /// <summary>Makes an instance; for classes only.</summary>
    public Func<object> New { get; } = null!;

    /// <summary>Reads one member, by its number, of instances that stand side by side.</summary>
    public Reading Read { get; }

    /// <summary>Copies all members from one instance to another, with the lists, curves and records that they hold.</summary>
    public Copying Copy { get; }

    /// <summary>Also compiles the code of the records that its members hold.</summary>
    public void Prepare()
    {
        if (_prepared) return;
        _prepared = true;
        if (!Type.IsValueType) RuntimeHelpers.PrepareDelegate(New);
        RuntimeHelpers.PrepareDelegate(Read);
        RuntimeHelpers.PrepareDelegate(Copy);
        foreach (var member in _type.Members)
        {
            var type = SavedType.ElementOf(member.Type) ?? member.Type;
            if (!type.IsAbstract && SavedType.KindOf(type) == SavedKind.Record) SavedType.Of(type).Code.Prepare();
        }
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

    /// <summary>The method gets an unused first parameter, because a delegate that is bound to an object is called fastest.</summary>
    (DynamicMethod, ILGenerator) Begin(string name, Type? result, params Type[] parameters)
    {
        Type[] all = [typeof(SavedCode), .. parameters];
        var method = new DynamicMethod($"{name} {Type.Name}", result, all, typeof(SavedCode).Module, skipVisibility: true);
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
