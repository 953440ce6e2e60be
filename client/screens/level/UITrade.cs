using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The goods of a trader.</summary>
public sealed class UITrade : UIBaseView
{
    /// <param name="onBuy">Called after each purchase.</param>
    public void Set(string title, List<KZCargoInfo> cargo, Action onClose, Action<SDLevelCargoPack> onBuy) => throw new NotImplementedException();
}
