using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// Spreads the elements of a level over the points of its floors, as the rows of <see cref="SDLevelEvent"/> ask for it, and adds those
/// that appear later.
/// </summary>
public sealed partial class KZElementGenerator : SingletonPtr<KZElementGenerator>
{
    readonly List<SDLevelEvent> _levelEventList = [];

    /// <summary>The paths of the templates that this level references, once for each.</summary>
    readonly List<string> _heldTemplates = [];

    /// <summary>That of the asset manager when the level began. References of an earlier one are gone.</summary>
    int _generation;

    /// <summary>The groups that have an element on a floor. No second one of such a group is placed there.</summary>
    readonly Dictionary<int, HashSet<string>> _floorMutexDic = [];

    static MersenneTwister Random => KZElementRandom.mtRandom;
    static KZElementPointManager? Points => KZElementPointManager.instance;

    /// <summary>Begins to load the templates of what <see cref="CreateStaticElements"/> will place.</summary>
    public void LoadAhead(SDSceneLevel level)
    {
        // A level that is left while it loads never releases them.
        ReleaseTemplates();
        Reset();
        CollectLevelEvents(level);
        _generation = KZAssetManager.getInstance.Generation;
        foreach (string path in _levelEventList.Select(static row => FindTemplate(row, out _)).Where(static path => path != "").Distinct())
        {
            ResourcesLoad.LoadAhead(path, typeof(SceneObject));
            _heldTemplates.Add(path);
        }
    }

    /// <summary>Releases the templates. Called when the level's elements have been removed.</summary>
    public void ReleaseTemplates()
    {
        if (_generation == KZAssetManager.getInstance.Generation)
            foreach (string path in _heldTemplates) ResourcesLoad.UnuseAsset(path);
        _heldTemplates.Clear();
    }

    /// <summary>Places everything that stands in a level from the start.</summary>
    public void CreateStaticElements(SDSceneLevel level)
    {
        Reset();
        CollectLevelEvents(level);
        foreach (var row in _levelEventList)
        {
            foreach (var part in DivideFloors(row))
            {
                long before = Random.Draws;
                var points = row.FixedFloor switch
                {
                    0 => PickPoints(row, part),
                    1 when FilterByMutex(part.floorList[0], row.MutexGroup) => PickPoint(row, part.floorList[0]),
                    _ => [],
                };
                if (Random.Draws != before && Log.Passes(LogKind.Log))
                    Logger.LogLine($"Draw {before}: {part}gives {string.Join(' ', points)}");
                foreach (var point in points) CreateElementAtPoint(row, point);
            }
        }
    }

    /// <summary>Places an element on a free point of the floor, whatever its row says of floors and points.</summary>
    public void CreateDynamicElement(SDLevelEvent row, int floor)
    {
        long before = Random.Draws;
        if (DrawPoint(floor) is not { } point)
        {
            Logger.LogErr($"KZElementGenerator.CreateDynamicElement error, there is no unoccupied point in floor: {floor}");
            return;
        }
        if (Log.Passes(LogKind.Log)) Logger.LogLine($"Draw {before}: event {row.ID} on floor {floor} gives {point}");
        CreateElementAtPoint(row, point);
    }

    public void Reset()
    {
        _levelEventList.Clear();
        _floorMutexDic.Clear();
    }

    /// <summary>Rows with a fixed point come first, so that nothing else takes it.</summary>
    void CollectLevelEvents(SDSceneLevel level)
    {
        if (SDLevelEventIndex.GetElement(level.ID) is not { } range) return;
        var rows =
            from entry in SDLevelEvent.GetIntEleMap() ?? []
            where entry.Key >= range.BeginEventID && entry.Key <= range.EndEventID
            select (SDLevelEvent)entry.Value into row
            where row.BeginFloor > 0 && row.EndFloor >= row.BeginFloor
            orderby row.FixedPoint descending
            select row;
        _levelEventList.AddRange(rows);
    }

    /// <summary>Splits the floors of a row into its cycles, each of which gets its own elements.</summary>
    static IEnumerable<FloorCycPart> DivideFloors(SDLevelEvent row)
    {
        int count = row.EndFloor - row.BeginFloor + 1;
        var floors = Enumerable.Range(row.BeginFloor, count);
        return row.Cyc < 0 ? [] : floors.Chunk(row.Cyc == 0 ? count : row.Cyc).Select(part => new FloorCycPart(row.ID, part));
    }

    /// <summary>Several points of all floors of the part.</summary>
    List<KZElementPoint> PickPoints(SDLevelEvent row, FloorCycPart part)
    {
        KZElementPoint[] free =
        [
            .. part.floorList.Where(floor => FilterByMutex(floor, row.MutexGroup)).SelectMany(floor => row.FixedPoint switch
            {
                0 => Points ? Points.GetElementListNoOccupied(floor) ?? [] : [],
                _ => FixedPoint(row, floor),
            }),
        ];
        int count = Math.Clamp(row.NumPerCyc, 0, free.Length);
        return [.. RandomHelper.GetRandom(count, free.Length, Random)!.Select(place => free[place])];
    }

    /// <summary>One point of the floor, or none.</summary>
    static List<KZElementPoint> PickPoint(SDLevelEvent row, int floor)
    {
        if (row.FixedPoint != 0) return FixedPoint(row, floor);
        return DrawPoint(floor) is { } point ? [point] : [];
    }

    static List<KZElementPoint> FixedPoint(SDLevelEvent row, int floor) =>
        Points && Points.GetElementNoOccupied(floor, row.FixedPoint - 1) is { } point ? [point] : [];

    /// <summary>Null, without a draw, when the floor has no free point.</summary>
    static KZElementPoint? DrawPoint(int floor)
    {
        var free = Points ? Points.GetElementListNoOccupied(floor) : null;
        return free is { Count: > 0 } ? free[RandomHelper.MTRandomInt(0, free.Count, Random)] : null;
    }

    /// <summary>Whether an element of these groups may be placed on the floor.</summary>
    bool FilterByMutex(int floor, string groups) =>
        SDHelper.GetSDIsZeroString(groups)
        || !_floorMutexDic.TryGetValue(floor, out var taken)
        || !taken.Overlaps(ConvertHelper.AToStrArray(groups));

    /// <summary>Some neighbouring floors that share the elements of a row.</summary>
    sealed record FloorCycPart(int iEventId, int[] floorList)
    {
        public override string ToString() => $"FloorCycPart({iEventId}): {string.Concat(floorList.Select(static floor => $"{floor} "))}";
    }
}
