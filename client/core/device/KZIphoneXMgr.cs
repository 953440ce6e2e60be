/*
 * Collects the scalers that register on creation and forwards an orientation change to them.
 */
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Tells all canvases when the notch has changed sides.</summary>
public sealed class KZIphoneXMgr : SingletonPtr<KZIphoneXMgr>
{
    readonly List<KZIPhoneXScaler> _lScalers = [];

    public void Reg(KZIPhoneXScaler scaler) => _lScalers.Add(scaler);

    public void OnChangeOrientation(ScreenOrientation orientation)
    {
        // Scalers have no way to unregister, so destroyed ones are dropped before the loop.
        _lScalers.RemoveAll(static scaler => !scaler);
        foreach (var scaler in _lScalers) scaler.OnChangeOrientation(orientation);
    }
}
