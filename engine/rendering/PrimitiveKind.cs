namespace Engine;

/// <summary>The meshes that are always there.</summary>
public enum PrimitiveKind { Sphere, Capsule, Cylinder, Cube, Plane, Quad }
