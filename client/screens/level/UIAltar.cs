using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>An altar with slots for stones, which answers to a few combinations.</summary>
public sealed class UIAltar : UIBaseView
{
    public void Set(SDAltar altar, Action onClose, Action<SDSlotComb> onCombFinish) => throw new NotImplementedException();
}
