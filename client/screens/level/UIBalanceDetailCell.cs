using Engine;
using Engine.UI;

namespace KZ;

/// <summary>What one fighter has done in a battle, as a number and as a share of what its side has done.</summary>
public sealed class UIBalanceDetailCell : UIBaseCell
{
    public Image charIconImage = null!, charBgImage = null!;
    public Label charNameText = null!, valueText = null!;
    public Slider valueSlider = null!;

    /// <summary>The portrait's background for characters of the player's side, and for enemies.</summary>
    public Sprite? ownBgImage, enemyBgImage;

    /// <summary>The bar's fill for each <see cref="KZBattleDetailValue.ValueType"/>.</summary>
    public RectTransform[] sliderRectArray = [];

    /// <summary>How many seconds a bar takes to fill when it is first shown.</summary>
    public float sliderTweenTime = 0.75f;

    public override void OnRecycle()
    {
        base.OnRecycle();
        Tweens.Stop(valueSlider.Object);
        charBgImage.Object.SetActive(false);
        charNameText.Text = "";
        valueText.Text = "0 / 0";
        valueSlider.Value = 0;
        foreach (var fill in sliderRectArray) fill.Object.SetActive(false);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZBattleDetailValue detail) return;
        charNameText.Text = detail.sName ?? "";
        ShowValue(detail);

        var fill = sliderRectArray[(int)detail.eType];
        fill.Object.SetActive(true);
        valueSlider.Fill = fill;

        charBgImage.Object.SetActive(true);
        charBgImage.Sprite = detail.bTeammate ? ownBgImage : enemyBgImage;
        charIconImage.Sprite = ResourcesLoad.LoadObject(detail.charModel?.PicturePath, typeof(Sprite)) as Sprite;
    }

    void ShowValue(KZBattleDetailValue detail)
    {
        Tweens.Stop(valueSlider.Object);
        if (detail.fValue <= 0)
        {
            valueText.Text = "0 / 0%";
            valueSlider.Value = 0;
        }
        else if (detail.bTweenSlider)
        {
            detail.bTweenSlider = false;
            valueText.Text = $"0 / {Percent(detail.fValue, detail)}%";
            valueSlider.Value = 0;
            Tweens.Value(valueSlider.Object, 0, detail.fValue, sliderTweenTime, value => Show(value, detail), ease: Ease.OutCubic);
        }
        else Show(detail.fValue, detail);
    }

    void Show(float value, KZBattleDetailValue detail)
    {
        valueText.Text = $"{(int)value} / {Percent(value, detail)}%";
        valueSlider.Value = value / detail.fMaxValue;
    }

    static int Percent(float value, KZBattleDetailValue detail) => (int)(value * 100 / detail.fMaxValue);
}
