using System;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Explains the chosen skill: what it does, for how much, and which places it can be used from and reaches.</summary>
public sealed class UIInternalSkillInfo : ScriptComponent
{
    const int DamageType = 1, HealType = 2;

    public Label tSkillDesc = null!;

    /// <summary>The headings of the three lines. Each has its value as a child, which is hidden with it.</summary>
    public Label tSkillHurt = null!, tSkillHit = null!, tSkillCrit = null!;
    public Label tSkillHurtValue = null!, tSkillHitValue = null!, tSkillCritValue = null!;

    /// <summary>Each has a child with an image for every place of its side.</summary>
    public SceneObject selfHints = null!, targetHints = null!;

    /// <summary>Has a child for every two neighbouring places of the targets.</summary>
    public SceneObject aoeLines = null!;

    public Sprite? dotGrey, dotRed, dotYellow;

    /// <summary>The two reasons why the skill can't be used.</summary>
    public SceneObject skillStandInvalid = null!, skillTargetInvalid = null!;

    UITextFontSizeFitter? _skillDescFitter;

    /// <param name="skillStatus">The reasons why the skill can't be used.</param>
    public void ShowSkillInfo(SDBattleSkill pSD, KZCharacterBase? pChar, SkillBlock skillStatus)
    {
        if (!pChar) return;
        tSkillDesc.Text = DescriptionOf(pSD, pChar.runData);
        if (_skillDescFitter) _skillDescFitter.Resize();
        ShowAmount(pSD, pChar.runData);
        ShowRate(tSkillHit, tSkillHitValue, pSD.SkillHit, "SkilHitDefaultValue");
        ShowRate(tSkillCrit, tSkillCritValue, pSD.SkillCrit, "SkilCritDefaultValue");
        ShowTargets(pSD);
        FillDots(selfHints, pSD.SelfPosition, isLeft: true);
        skillStandInvalid.SetActive(skillStatus.HasFlag(SkillBlock.Stand));
        skillTargetInvalid.SetActive(skillStatus.HasFlag(SkillBlock.Target));
    }

    protected override void CreateStep() => _skillDescFitter = tSkillDesc.Get<UITextFontSizeFitter>();

    /// <summary>The skill's own text, then those of the character's talents that change it.</summary>
    static string DescriptionOf(SDBattleSkill skill, KZCharacterRunData runData)
    {
        var talents = runData.AllTalents.Keys
            .Select(SDCharacterTalent.GetElement)
            .OfType<SDCharacterTalent>()
            .Where(talent => talent.SkillNumber == skill.SkillNumber)
            .OrderBy(static talent => talent.FloorNumber)
            .Select(static talent => talent.Description);
        string[] own = SDHelper.GetSDIsZeroString(skill.SkillIntro) ? [] : [skill.SkillIntro];
        return string.Join('\n', own.Concat(talents));
    }

    void ShowAmount(SDBattleSkill skill, KZCharacterRunData runData)
    {
        tSkillHurt.Object.SetActive(skill.SkillType <= HealType);
        if (skill.SkillType == DamageType)
        {
            var amount = runData.GetAttrTotalValue(KZCharacterAttrType.Atk) * skill.AtkMod;
            var range = ConvertHelper.AToFloatArray(SDHelper.GetSDConfigValueString("SkillHurtRatieRange"));
            tSkillHurt.Text = LocalizationHelper.GetLocalDict("Hurt");
            tSkillHurtValue.Text = range is [var least, var most, ..] ? $"{MathF.Floor(amount * least)}-{MathF.Floor(amount * most)}" : "";
            if (skill.HitCounts > 1) tSkillHurtValue.Text += $" × {skill.HitCounts}";
        }
        else if (skill.SkillType == HealType)
        {
            tSkillHurt.Text = LocalizationHelper.GetLocalDict("Cure");
            tSkillHurtValue.Text = SDHelper.GetSDIntArray(skill.HealRange) is [var least, var most, ..] ? $"{least}-{most}" : "";
        }
    }

    /// <summary>Shows by how much the skill's rate differs from the default. Hides the line when it doesn't.</summary>
    static void ShowRate(Label heading, Label value, float rate, string defaultKey)
    {
        var difference = rate - SDHelper.GetSDConfigValueFloat(defaultKey);
        heading.Object.SetActive(difference != 0);
        var sign = difference > 0 ? '+' : '-';
        value.Text = $"{sign}{MathF.Abs(difference) * 100:0.##}%";
    }

    void ShowTargets(SDBattleSkill skill)
    {
        const int OpposingSide = 1, Area = 1;
        var isShown = skill.SkillTarget == OpposingSide;
        targetHints.SetActive(isShown);
        aoeLines.SetActive(isShown && skill.AoeTag == Area);
        if (!isShown) return;
        FillDots(targetHints, skill.TargetPosition, isLeft: false);
        var places = PlacesOf(skill.TargetPosition);
        for (var i = 0; i < aoeLines.Transform.ChildCount; i++)
            aoeLines.Transform.GetChild(i).Object.SetActive(places.Contains(i + 1) && places.Contains(i + 2));
    }

    /// <summary>The front places of both sides lie towards each other.</summary>
    void FillDots(SceneObject row, string slots, bool isLeft)
    {
        var places = PlacesOf(slots);
        var count = row.Transform.ChildCount;
        for (var i = 0; i < count; i++)
        {
            var dot = row.Transform.GetChild(isLeft ? count - 1 - i : i).Get<Image>();
            if (dot) SetDisableImage(dot, !places.Contains(i + 1), isLeft);
        }
    }

    void SetDisableImage(Image image, bool isDisable, bool isLeft) => image.Sprite = isDisable ? dotGrey : isLeft ? dotYellow : dotRed;

    static int[] PlacesOf(string slots) => SDHelper.GetSDIntArray(slots) ?? [];
}
