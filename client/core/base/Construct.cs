using System;
using System.Reflection;

namespace KZ;

static class Construct
{
    /// <summary>As <c>new T()</c>, but the constructor's exception comes out as it was thrown, and the constructor may be private.</summary>
    public static T New<T>() => (T)Activator.CreateInstance(typeof(T),
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DoNotWrapExceptions, null, null, null)!;
}
