using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Keeps the full-screen panels of its canvas clear of a notch, and between the bars of a pad.</summary>
public sealed class KZIPhoneXScaler : ScriptComponent
{
    readonly List<RectTransform> _appliedRectTrans = [];

    /// <summary>Call this for each view that is opened. Only direct children that stretch over the whole canvas are changed.</summary>
    public void OnSetIphoneX(SceneObject go)
    {
        var rect = go.Get<RectTransform>();
        if (!KZScreenAdapter.Adapts || !rect || rect.Parent != Transform) return;
        if (rect.AnchorMin != Vector2.Zero || rect.AnchorMax != Vector2.One) return;
        if (KZScreenAdapter.isiPhoneX)
        {
            _appliedRectTrans.RemoveAll(applied => !applied || applied == rect);
            _appliedRectTrans.Add(rect);
            SetIphoneXOffset(rect);
        }
        else if (KZScreenAdapter.isPad)
        {
            var inset = KZScreenAdapter.PadInset(Get<CanvasScale>()!);
            rect.OffsetMin = new(0, inset);
            rect.OffsetMax = new(0, -inset);
        }
    }

    public void SetIphoneXOffset(RectTransform rect)
    {
        if (!KZScreenAdapter.Instance) return;
        var (left, right) = KZScreenAdapter.Instance.NotchInsets;
        rect.OffsetMin = new(left, 0);
        rect.OffsetMax = new(-right, 0);
        foreach (var background in rect.Object.GetAllBelow<KZBGLayout>(inactive: true)) background.SetOrientationOffset();
    }

    public void OnChangeOrientation(ScreenOrientation orientation)
    {
        foreach (var rect in _appliedRectTrans)
            if (rect) SetIphoneXOffset(rect);
    }

    protected override void CreateStep() => KZIphoneXMgr.getInstance.Reg(this);
}
