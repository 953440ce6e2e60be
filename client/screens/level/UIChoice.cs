using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The options of a level event, of which the player picks one.</summary>
public sealed class UIChoice : UIBaseView
{
    public void Set(List<SDLevelChoice> choices, Action<SDLevelChoice> onSelect) => throw new NotImplementedException();
}
