/*
 * Shows the KZSkillData held by a cell, with texts and icon from its passive or battle skill row;
 * OnRecycle blanks the cell, because UpdateView leaves the former contents in place when the data
 * is no skill.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A skill of a party member.</summary>
public sealed class UICharacterSkillCell : UIBaseCell
{
    public Image skillImage = null!;
    public Label passiveText = null!, skillNameText = null!, skillDescText = null!;

    /// <summary>Seen only beside an active skill.</summary>
    public SceneObject hints = null!;

    public override void OnRecycle()
    {
        base.OnRecycle();
        skillImage.Object.SetActive(false);
        passiveText.Object.SetActive(false);
        hints.SetActive(false);
        skillNameText.Text = skillDescText.Text = "";
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZSkillData skill) return;
        // The row's type picks the texts, while the isPassive flag picks the mark below; a row of
        // neither type leaves name and description blank.
        var (name, text, icon) = skill.skillData switch
        {
            SDPassiveSkill passive => (passive.SkillName, passive.SkillIntro, passive.SkillIcon),
            SDBattleSkill active => (active.SkillName, active.SkillIntro, active.SkillIcon),
            _ => ("", "", ""),
        };
        skillNameText.Text = name;
        skillDescText.Text = text;
        passiveText.Object.SetActive(skill.isPassive);
        hints.SetActive(!skill.isPassive);
        var sprite = ResourcesLoad.LoadObject("BundleResources/UI/BattleIcon/SkillIcon/" + icon, typeof(Sprite)) as Sprite;
        // When no sprite loads, the image is hidden, so the former skill's icon can't show here.
        skillImage.Object.SetActive(sprite);
        if (sprite) skillImage.Sprite = sprite;
    }
}
