namespace Engine;

/// <summary>A Java class by its name, for its static methods and fields. Throws when no such class is registered.</summary>
public sealed class JavaClass(string name) : JavaObject(name, JavaRuntime.Find(name), null);
