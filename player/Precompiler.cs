using System;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Player;

/// <summary>
/// Compiles the game's methods on a separate thread while the splash is shown. The runtime compiles each method at its first call, and
/// the first skill of a battle calls hundreds, which would take several frames' time.
/// </summary>
static class Precompiler
{
    const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>The two metadata tables that list the methods of generic types and the generic methods that a module calls.</summary>
    const int MemberReferences = 0x0A, MethodInstances = 0x2B;

    public static void Start() => new Thread(Run) { IsBackground = true, Name = "Precompiler" }.Start();

    /// <summary>Runs no static constructors.</summary>
    static void Run()
    {
        foreach (var assembly in Modules.All)
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsDefined(typeof(ProtoContractAttribute))) CompileReader(type);
                CompileMethods(type);
                if (type.BaseType is { IsConstructedGenericType: true } generic) CompileMethods(generic);
            }
            CompileReferences(assembly.ManifestModule, MemberReferences);
            CompileReferences(assembly.ManifestModule, MethodInstances);
        }
    }

    /// <summary>Generates the code that reads a record, which otherwise happens when the first one is read.</summary>
    static void CompileReader(Type record)
    {
        try { RuntimeTypeModel.Default[record].CompileInPlace(); }
        catch (Exception) { } // The first caller that reads such a record gets the error again.
    }

    static void CompileMethods(Type type)
    {
        foreach (var member in type.GetMembers(Declared)) Compile(member);
    }

    static void CompileReferences(Module module, int table)
    {
        var types = new HashSet<Type>();
        for (var token = (table << 24) + 1; ; token++)
        {
            try
            {
                var member = module.ResolveMember(token)!;
                Compile(member);
                if (member.DeclaringType is { IsConstructedGenericType: true } type && types.Add(type)) CompileInner(type);
            }
            catch (ArgumentOutOfRangeException) { return; } // the end of the table
            catch (Exception) { } // The reference depends on the type parameters of generic code.
        }
    }

    /// <summary>Compiles what the public methods of a collection call.</summary>
    static void CompileInner(Type type)
    {
        foreach (var method in type.GetMethods(Declared & ~BindingFlags.Public))
            if (!method.IsVirtual) Compile(method);
    }

    static void Compile(MemberInfo member)
    {
        if (member is not MethodBase { IsAbstract: false, ContainsGenericParameters: false } method) return;
        Type[] types = [.. method.DeclaringType!.GetGenericArguments(), .. method.IsGenericMethod ? method.GetGenericArguments() : []];
        try
        {
            // A virtual method is compiled only once it has an entry point.
            if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle, Array.ConvertAll(types, static type => type.TypeHandle));
        }
        catch (Exception) { } // The method's caller gets the error again. Delegates have some that can't be called here.
    }
}
