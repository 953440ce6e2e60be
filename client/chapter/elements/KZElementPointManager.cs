using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// Knows the places of a level scene. Each of its floors has children that mark them: "Point…" for an element, "HeroPoint…" for the place
/// where the hero begins.
/// </summary>
public sealed class KZElementPointManager : SingletonMono<KZElementPointManager>
{
    /// <summary>The floors in their order, from floor 1 on.</summary>
    public SceneObject?[] floorArray = [];

    readonly Dictionary<int, List<KZElementPoint>> _floorElementsDic = [];

    /// <summary>Null in a scene that doesn't mark it.</summary>
    KZElementPoint? _heroSpawnElement;

    public int floorCount => floorArray.Length;
    public Vector3 heroSpawnPosition => _heroSpawnElement?.vPosition ?? Vector3.Zero;
    public int heroSpawnFloor => _heroSpawnElement?.iFloorIndex ?? 0;

    /// <summary>The free points in their order; null for an unknown floor.</summary>
    public List<KZElementPoint>? GetElementListNoOccupied(int floor) =>
        _floorElementsDic.TryGetValue(floor, out var points) ? [.. points.Where(static point => !point.bOccupied)] : null;

    /// <summary>Null when there is no such point or something stands there.</summary>
    public KZElementPoint? GetElementNoOccupied(int floor, int pointIndex) =>
        _floorElementsDic.GetValueOrDefault(floor)?.ElementAtOrDefault(pointIndex) is { bOccupied: false } point ? point : null;

    /// <summary>The first point with that flag, whether something stands there or not.</summary>
    public KZElementPoint? GetElementByTransmitFlag(int floor, int flag) =>
        _floorElementsDic.GetValueOrDefault(floor)?.Find(point => point.iTransmitFlag == flag);

    /// <summary>Reads the markers and switches them off.</summary>
    public void CollectElementPoints()
    {
        _floorElementsDic.Clear();
        for (int floor = 1; floor <= floorCount; floor++)
        {
            List<KZElementPoint> points = _floorElementsDic[floor] = [];
            var root = floorArray[floor - 1];
            if (!root) continue;
            foreach (var marker in EngineUtils.GetAllChildren(root))
            {
                var position = marker.Transform.Position;
                if (marker.Name.StartsWith("HeroPoint", StringComparison.Ordinal)) _heroSpawnElement = new(floor, 0, position);
                else if (marker.Name.StartsWith("Point", StringComparison.Ordinal)) points.Add(new(floor, points.Count, position));
                marker.SetActive(false);
            }
        }
    }

    protected override void OnInit() => CollectElementPoints();
}
