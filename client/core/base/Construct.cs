using System;
using System.Reflection;

namespace KZ;

static class Construct
{
    /// <summary>Like <c>new T()</c>, but the constructor may be private, and its exception is not wrapped.</summary>
    public static T New<T>() => (T)Activator.CreateInstance(typeof(T),
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DoNotWrapExceptions, null, null, null)!;
}
