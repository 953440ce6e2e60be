/*
 * Passes zero, one or two arguments on to a delegate; they are evaluated even when it is null, and
 * its exceptions reach the caller.
 */
using System;

namespace KZ;

/// <summary>Calls an action unless it is null.</summary>
public static class ExtensionAction
{
    public static void Call(this Action? action) => action?.Invoke();

    public static void Call<T>(this Action<T>? action, T parameter) => action?.Invoke(parameter);

    public static void Call<T1, T2>(this Action<T1, T2>? action, T1 parameter1, T2 parameter2) => action?.Invoke(parameter1, parameter2);
}
