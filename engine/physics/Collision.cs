namespace Engine;

/// <summary>Two solid colliders that touch, as one of them sees it. The normal points away from the other.</summary>
public readonly record struct Collision(Collider Other, Vector3 Point, Vector3 Normal);
