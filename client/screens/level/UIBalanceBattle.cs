using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The result of a won battle.</summary>
public sealed class UIBalanceBattle : UIBaseView
{
    public void Set(List<SDDropPack> drops, Action onConfirm) => throw new NotImplementedException();
}
