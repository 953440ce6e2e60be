namespace Engine;

/// <summary>A Java class by its name, for its static methods and fields. Raises when there is none.</summary>
public sealed class JavaClass(string name) : JavaObject(name, JavaRuntime.Find(name), null);
