using System;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine;

namespace Player;

/// <summary>
/// Compiles the game's methods on a thread of its own while the splash is shown. The runtime compiles each method at its first call, and
/// the first skill of a battle calls hundreds, which would take several frames' time.
/// </summary>
static class Precompiler
{
    const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    public static void Start() => new Thread(Run) { IsBackground = true, Name = "Precompiler" }.Start();

    /// <summary>Runs no static constructors. Generic code is left out, since it is compiled for each set of types.</summary>
    static void Run()
    {
        foreach (var assembly in Modules.All)
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.ContainsGenericParameters) continue;
                foreach (var member in type.GetMembers(Declared))
                    if (member is MethodBase { IsAbstract: false, ContainsGenericParameters: false } method) Compile(method);
            }
        }
    }

    static void Compile(MethodBase method)
    {
        try { RuntimeHelpers.PrepareMethod(method.MethodHandle); }
        catch (Exception) { } // Whoever calls the method will hear of it. Delegates have some that can't be called here.
    }
}
