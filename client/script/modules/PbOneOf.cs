using System.Text;

namespace Scripting;

/// <summary>A group of fields of which at most one is set.</summary>
/// <param name="index">Its place among the one-ofs of its record, from 1.</param>
sealed class PbOneOf(string name, int index)
{
    /// <summary>The name as the key of a Lua table.</summary>
    public byte[] Key { get; } = Encoding.UTF8.GetBytes(name);

    public int Index { get; } = index;
}
