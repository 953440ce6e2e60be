using Engine;

namespace KZ;

/// <summary>
/// The component of the object "SensitiveWords". It loads nothing: the scripts pass their list to <see cref="StringSearchWarp"/>.
/// </summary>
public sealed class SensitiveWords : ScriptComponent
{
    public string[] SentiWordsArr = [];
}
