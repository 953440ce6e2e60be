using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>The summary of a journey.</summary>
public sealed class UIBalanceLevel : UIBaseView
{
    public void Set(Action onLeave) => throw new NotImplementedException();
}
