using System;
using Engine;

namespace KZ;

/// <summary>Forwards an event that a template has wired, with its number or text, to the callback that a script has set.</summary>
public sealed class KZLuaClickComponent : ScriptComponent
{
    public Action<int>? onClickWithInt;
    public Action<string>? onClickWithString;

    [Message] public void OnClickWithInt(int parameter) => onClickWithInt?.Invoke(parameter);

    [Message] public void OnClickWithString(string parameter) => onClickWithString?.Invoke(parameter);
}
