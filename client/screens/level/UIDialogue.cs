using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>A line of a conversation.</summary>
public sealed class UIDialogue : UIBaseView
{
    public void Set(SDLevelDialogue dialogue, Action onNext) => throw new NotImplementedException();
}
