/*
 * Keeps shader values in two parallel arrays, ids and entries, searched linearly, while the
 * vectors of all entries lie packed in one shared array. Setters find or append an entry through
 * Place, and those for numbers then claim a slice through Numbers. Each change takes a fresh stamp
 * from a counter shared by all blocks, and CopyFrom carries the stamp along with the contents.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using System.Threading;

namespace Engine;

/// <summary>Values for shaders, by the names of their properties. A block can be cleared and refilled without allocating.</summary>
public sealed class PropertyBlock
{
    struct Value
    {
        /// <summary>Its slice of the numbers array: start, length and capacity.</summary>
        public int Offset, Count, Room;

        /// <summary>
        /// Independent of the numbers: setting one leaves the other in place under the same id.
        /// </summary>
        public Texture? Texture;
    }

    static long s_lastStamp;

    int[] _ids = [];
    Value[] _values = [];
    Vector4[] _numbers = [];
    int _count, _used;

    /// <summary>A version that is unique across all blocks: equal stamps mean equal contents.</summary>
    internal long Stamp { get; private set; }

    public bool IsEmpty => _count == 0;

    public void Clear()
    {
        // Lets go of the textures. Old ids and numbers may stay, since lookups stop at _count.
        Array.Clear(_values, 0, _count);
        _count = _used = 0;
        Touch();
    }

    public void SetFloat(PropertyId id, float value) => SetVector(id, new(value, 0, 0, 0));
    /// <summary>
    /// Goes through a float, so whole numbers beyond 16777216 can be rounded: 16777217 reads back
    /// as 16777216.
    /// </summary>
    public void SetInt(PropertyId id, int value) => SetFloat(id, value);
    public void SetColor(PropertyId id, Color value) => SetVector(id, value);
    public void SetVector(PropertyId id, Vector4 value) => Numbers(id, 1)[0] = value;
    public void SetMatrix(PropertyId id, Matrix4x4 value) => MemoryMarshal.Write(MemoryMarshal.AsBytes(Numbers(id, 4)), value);
    public void SetVectors(PropertyId id, ReadOnlySpan<Vector4> values) => values.CopyTo(Numbers(id, values.Length));

    public void SetTexture(PropertyId id, Texture? value)
    {
        Place(id).Texture = value;
        Touch();
    }

    public float GetFloat(PropertyId id) => GetVector(id).x;
    public int GetInt(PropertyId id) => (int)GetFloat(id);
    public Color GetColor(PropertyId id) => GetVector(id);
    public Vector4 GetVector(PropertyId id) => NumbersOf(id) is { IsEmpty: false } numbers ? numbers[0] : default;
    /// <summary>
    /// All zeros, not the identity, unless exactly four vectors are stored.
    /// </summary>
    public Matrix4x4 GetMatrix(PropertyId id) =>
        NumbersOf(id) is { Length: 4 } numbers ? MemoryMarshal.Cast<Vector4, Matrix4x4>(numbers)[0] : default;
    public Vector4[] GetVectors(PropertyId id) => NumbersOf(id).ToArray();
    public Texture? GetTexture(PropertyId id) => TryGetTexture(id, out var texture) ? texture : null;

    /// <summary>Empty when the property isn't set.</summary>
    internal ReadOnlySpan<Vector4> NumbersOf(int id)
    {
        var i = IndexOf(id);
        return i >= 0 ? _numbers.AsSpan(_values[i].Offset, _values[i].Count) : default;
    }

    internal bool TryGetTexture(int id, [NotNullWhen(true)] out Texture? texture)
    {
        var i = IndexOf(id);
        texture = i >= 0 ? _values[i].Texture : null;
        // Uses the texture's own conversion to bool, so GetTexture gives null whenever that yields
        // false.
        return texture;
    }

    internal void CopyFrom(PropertyBlock other)
    {
        if (ReferenceEquals(this, other)) return;
        // Entries past the new count would otherwise keep their textures referenced.
        if (_count > other._count) Array.Clear(_values, other._count, _count - other._count);
        _count = other._count;
        _used = other._used;
        Stamp = other.Stamp;
        if (_ids.Length < _count)
        {
            _ids = new int[other._ids.Length];
            _values = new Value[other._ids.Length];
        }
        if (_numbers.Length < _used) _numbers = new Vector4[other._numbers.Length];
        Array.Copy(other._ids, _ids, _count);
        Array.Copy(other._values, _values, _count);
        // Copies abandoned slices too, because the copied offsets count from the start of the
        // array.
        Array.Copy(other._numbers, _numbers, _used);
    }

    /// <summary>Every property that is set, with its numbers or its texture.</summary>
    internal (PropertyId Id, ReadOnlyMemory<Vector4> Numbers, Texture? Texture)[] All
    {
        get
        {
            var all = new (PropertyId, ReadOnlyMemory<Vector4>, Texture?)[_count];
            // A view of the live array, not a copy: later writes to the block can show through.
            for (var i = 0; i < _count; i++) all[i] = (_ids[i], _numbers.AsMemory(_values[i].Offset, _values[i].Count), _values[i].Texture);
            return all;
        }
    }

    internal void Touch() => Stamp = Interlocked.Increment(ref s_lastStamp);

    int IndexOf(int id) => _ids.AsSpan(0, _count).IndexOf(id);

    /// <summary>Returns room for the numbers of a value, which the caller must overwrite.</summary>
    Span<Vector4> Numbers(int id, int count)
    {
        ref var value = ref Place(id);
        if (value.Room < count)
        {
            // An outgrown slice is abandoned until Clear. With one float stored, setting three
            // vectors under its id needs 1 + 3 = 4 places: the array grows from 1 to 4, the offset
            // becomes 1 and place 0 lies idle. A shorter value keeps its room.
            if (_used + count > _numbers.Length) Array.Resize(ref _numbers, Math.Max(_used + count, _numbers.Length * 2));
            value.Offset = _used;
            value.Room = count;
            _used += count;
        }
        value.Count = count;
        Touch();
        return _numbers.AsSpan(value.Offset, count);
    }

    /// <summary>
    /// The reference points into _values, so it must not be kept across another call, which may
    /// replace that array.
    /// </summary>
    ref Value Place(int id)
    {
        var i = IndexOf(id);
        if (i < 0)
        {
            if (_count == _ids.Length)
            {
                Array.Resize(ref _ids, Math.Max(4, _count * 2));
                Array.Resize(ref _values, _ids.Length);
            }
            i = _count++;
            _ids[i] = id;
            _values[i] = default;
        }
        return ref _values[i];
    }
}
