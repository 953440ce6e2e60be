/*
 * Draws one row of an attribute list, reading the figures from the shared run data each time
 * UpdateView runs, so a row follows a change only when it is drawn again.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>An attribute of a character: its name, and its value, coloured when equipment or buffs change it.</summary>
public sealed class UICharacterAttrCell : UIBaseCell
{
    public sealed record CellData(KZCharacterAttrType attrId, KZCharacterRunData rundata);

    static readonly Color s_raised = new(0.5f, 1, 0.5f), s_lowered = new(1, 0.5f, 0.5f);

    public Label attrNameText = null!, attrValueText = null!;

    /// <summary>The value's colour in the template; null until the first item is drawn.</summary>
    Color? _defaultAttrValueColor;

    /// <summary>An item for each attribute.</summary>
    public static CellData[] DataOf(KZCharacterAttrType[] attributes, KZCharacterRunData rundata) =>
        System.Array.ConvertAll(attributes, attribute => new CellData(attribute, rundata));

    public override void OnRecycle()
    {
        base.OnRecycle();
        attrNameText.Text = attrValueText.Text = "";
        // A cell recycled before its first draw has no remembered colour and was never tinted, so
        // there is nothing to restore.
        if (_defaultAttrValueColor is { } color) attrValueText.Color = color;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not CellData(var attribute, var rundata)) return;
        // Has to come before the tinting below. Later draws keep this first reading, otherwise a
        // tinted cell would take its tint for the default.
        _defaultAttrValueColor ??= attrValueText.Color;
        float total = rundata.GetAttrTotalValue(attribute), own = rundata.GetAttrFixedValue(attribute);
        attrNameText.Text = LocalizationHelper.GetLocalDict($"{attribute}");
        attrValueText.Text = attribute switch
        {
            KZCharacterAttrType.HP => rundata.HpText,
            KZCharacterAttrType.Hit or KZCharacterAttrType.HitRes or KZCharacterAttrType.Crit or KZCharacterAttrType.CritRes =>
                SDHelper.GetSDPercentStr(total),
            KZCharacterAttrType.BlockHp => $"{rundata.blockHp}",
            _ => $"{(int)total}",
        };
        // Compares the values before truncation: own 10.2 and total 10.6 prints 10 but is still
        // tinted as raised.
        attrValueText.Color = own < total ? s_raised : own > total ? s_lowered : _defaultAttrValueColor.Value;
    }
}
