using Engine;

namespace Veltra;

/// <summary>Keeps the engine objects that saved data refers to. The data itself holds only their indices.</summary>
public interface IObjectContainer
{
    int Count { get; }

    /// <summary>Null for an index out of range.</summary>
    EngineObject? this[int index] { get; }

    /// <summary>Returns the index of the object.</summary>
    int Add(EngineObject o);

    void Clear();
}
