using Engine;

namespace KZ;

/// <summary>The component of the lasting object "SensitiveWords". It loads nothing: the scripts hand their list to <see cref="StringSearchWarp"/>.</summary>
public sealed class SensitiveWords : ScriptComponent
{
    public string[] SentiWordsArr = [];
}
