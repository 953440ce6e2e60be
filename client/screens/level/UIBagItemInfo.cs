using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>What an item of the bag, or a piece that is worn, is and what can be done with it.</summary>
public sealed class UIBagItemInfo : IUIBase
{
    /// <param name="onResolve">Gets true to recycle one, false to recycle all.</param>
    /// <param name="onOperate">Uses, wears or takes off the item.</param>
    public void Set(KZItem item, Action<bool>? onResolve, Action? onOperate) => throw new NotImplementedException();
}
