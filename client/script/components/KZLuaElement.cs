using Engine;

namespace KZ;

/// <summary>An object, component or asset under the name by which a script asks for it.</summary>
public class KZLuaElement
{
    public string? name;
    public EngineObject? reference;
}
