/*
 * Measure supplies the bounding box for contacts and sweeps, while Hit replaces the base class's
 * sweep and tests each triangle in the mesh's local space.
 */
namespace Engine;

/// <summary>Rays hit the mesh's triangles, from outside only. Everything else collides with its bounding box.</summary>
public sealed class MeshCollider : Collider
{
    [Saved("mesh")] public Mesh? Mesh;

    internal override bool Hit(Ray ray, float distance, out float at, out Vector3 normal)
    {
        at = distance;
        normal = default;
        var toLocal = Transform.ToLocal;
        // The direction isn't normalized, so a distance along the local ray equals that in the
        // scene at any scale.
        Vector3 origin = toLocal.MultiplyPoint3x4(ray.origin), direction = toLocal.MultiplyVector(ray.direction);
        var vertices = Mesh!.Vertices;
        var triangles = Mesh.Triangles;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var corner = vertices[triangles[i]];
            Vector3 first = vertices[triangles[i + 1]] - corner, second = vertices[triangles[i + 2]] - corner, way = origin - corner;
            var outwards = Vector3.Cross(first, second);
            var steepness = -Vector3.Dot(direction, outwards);
            var turn = Vector3.Cross(way, direction);
            float along = Vector3.Dot(way, outwards), u = Vector3.Dot(second, turn), v = -Vector3.Dot(first, turn);
            // All values here are still multiplied by the steepness, so a miss costs no division.
            // Zero or less means that the ray runs along the triangle or comes from behind. As at
            // shrinks with each hit, the nearest triangle wins.
            if (steepness <= 0 || along < 0 || along >= at * steepness || u < 0 || v < 0 || u + v > steepness) continue;
            at = along / steepness;
            normal = outwards;
        }
        // The transposed inverse keeps the normal at right angles to the surface under uneven
        // scale.
        normal = toLocal.Transpose.MultiplyVector(normal).Normalized;
        return at < distance;
    }

    private protected override Shape? Measure(Vector3 scale)
    {
        // The mesh may be loaded or change at any time.
        Changed();
        return Mesh ? new Shape { Center = Mesh.Bounds.center, Half = Vector3.Scale(Mesh.Bounds.extents, scale) } : null;
    }
}
