namespace Engine;

/// <summary>The built-in meshes.</summary>
public enum PrimitiveKind { Sphere, Capsule, Cylinder, Cube, Plane, Quad }
