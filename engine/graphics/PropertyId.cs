using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>
/// The number that stands for the name of a shader property, the same for the whole life of the process. Strings convert to it
/// implicitly.
/// </summary>
public readonly struct PropertyId
{
    static readonly Lock s_lock = new();
    static readonly Dictionary<string, int> s_numbers = [];
    static readonly List<string> s_names = [];
    static readonly List<int> s_placements = [];

    readonly int _number;

    PropertyId(int number) => _number = number;

    public static implicit operator PropertyId(string name)
    {
        lock (s_lock)
        {
            if (s_numbers.TryGetValue(name, out var number)) return new(number);
            number = s_names.Count;
            s_numbers.Add(name, number);
            s_names.Add(name);
            s_placements.Add(-1);
            return new(number);
        }
    }

    public static implicit operator PropertyId(int number) => new(number);
    public static implicit operator int(PropertyId id) => id._number;

    /// <summary>The property that holds scale and offset of a texture.</summary>
    internal PropertyId Placement
    {
        get
        {
            lock (s_lock)
                if (s_placements[_number] >= 0) return new(s_placements[_number]);
            PropertyId placement = this + "_ST";
            lock (s_lock) s_placements[_number] = placement;
            return placement;
        }
    }

    public override string ToString()
    {
        lock (s_lock) return (uint)_number < (uint)s_names.Count ? s_names[_number] : $"unknown property {_number}";
    }

    public static string operator +(PropertyId id, string end) => id.ToString() + end;
}
