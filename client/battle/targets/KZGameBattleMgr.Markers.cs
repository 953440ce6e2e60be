using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// The marks in the scene: an arrow over the hero whose turn it is, another one over the character whose details are open, and rings
// below possible targets.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The widths of the rings below one to four slots, as the template's objects are named.</summary>
    static readonly string[] s_ringWidths = ["0.85", "1.8", "2.75", "3.7"];

    /// <summary>The copies of rings below single targets.</summary>
    readonly List<SceneObject> _tempWaitStatusList = [];

    /// <summary>The rings of the player's side and of the enemies'. The first one lies below one slot.</summary>
    SceneObject[] _greenWaitStatusArray = [], _redWaitStatusArray = [];

    SceneObject? _chSelectEffect, _selfTurnStatus, _detailSelectStatus;

    public bool IsShowCharacterDetail => _uiBattleHUD && _uiBattleHUD.buffDetails.Object.Active;

    /// <exception cref="InvalidOperationException">The template is missing, or lacks a mark.</exception>
    public void InitCharacterStatusEffect()
    {
        const string Path = "BundleResources/Effect/Char_Selected.prefab";
        _chSelectEffect = ResourcesLoad.LoadInstantiate(Path);
        if (!_chSelectEffect) throw new InvalidOperationException($"{Path} is missing");
        _selfTurnStatus = Find("toudingjiantou_huangse");
        _detailSelectStatus = Find("toudingjiantou_hongse");
        _greenWaitStatusArray = Array.ConvertAll(s_ringWidths, width => Find($"lvse_jiaoxia/lvse_{width}m"));
        _redWaitStatusArray = Array.ConvertAll(s_ringWidths, width => Find($"hongse_jiaoxia/hongse_{width}m"));

        SceneObject Find(string mark)
        {
            var found = _chSelectEffect.Transform.Find(mark);
            if (!found) throw new InvalidOperationException($"{Path} has no {mark}");
            found.Object.SetActive(false);
            return found.Object;
        }
    }

    public void ReleaseCharacterStatusEffect()
    {
        SceneObject.Destroy(_chSelectEffect);
        _chSelectEffect = _selfTurnStatus = _detailSelectStatus = null;
        _greenWaitStatusArray = _redWaitStatusArray = [];
        _tempWaitStatusList.Clear();
    }

    public void SetCharacterStatusEffectEnable(bool enable)
    {
        if (_chSelectEffect) _chSelectEffect.SetActive(enable);
    }

    /// <summary>Only heroes get an arrow.</summary>
    public void SetCurTurnCharacter(KZCharacterBase? character) =>
        PutArrow(_selfTurnStatus, character && character.isLeftSide ? character : null);

    public void SetCheckDetailCharacter(KZCharacterBase? character) => PutArrow(_detailSelectStatus, character);

    public void ClearSkillTargetStatus()
    {
        foreach (var ring in _tempWaitStatusList) SceneObject.Destroy(ring);
        _tempWaitStatusList.Clear();
        // The scene of the battle may have been replaced.
        if (!_chSelectEffect) return;
        foreach (var ring in _greenWaitStatusArray) ring.SetActive(false);
        foreach (var ring in _redWaitStatusArray) ring.SetActive(false);
    }

    /// <summary>Marks the possible targets of a hero's skill; for an area skill with a single ring.</summary>
    public void SetSkillTargetStatus(SDBattleSkill? skill, KZCharacterBase character)
    {
        ClearSkillTargetStatus();
        if (skill is null) return;
        var range = (KZSkillRangeType)skill.SkillTarget;
        if (range == KZSkillRangeType.Self)
        {
            ShowRing(_greenWaitStatusArray[character.runData.iBulk - 1], character.Transform.Position);
            return;
        }

        bool isAtEnemies = range == KZSkillRangeType.Enemy;
        bool isLeft = character.isLeftSide != isAtEnemies;
        int[] positions = KZGameBattleHelper.TargetPositions(skill);
        if (skill.AoeTag == 1)
        {
            // On the caster's own side, a character of two slots is only found by its first one.
            MarkGroup(positions, isLeft, isContainBulk: isAtEnemies);
            return;
        }
        foreach (var target in LivingOf(isLeft))
        {
            if (range == KZSkillRangeType.FriendWithoutSelf && target == character) continue;
            if (KZGameBattleHelper.IsSkillValidForTargetpoint(target, positions)) MarkOne(target);
        }
    }

    /// <summary>Puts the object and all below it on a layer. A negative one changes nothing.</summary>
    public static void SetLayerRecursively(SceneObject? go, int layer) => EngineUtils.SetLayer(go, layer);

    static void PutArrow(SceneObject? arrow, KZCharacterBase? character)
    {
        if (!arrow) return;
        const float HeightWithoutNode = 2.5f;
        arrow.SetActive(character);
        if (character) arrow.Transform.Position = character.Transform.Position + Vector3.Up * (character.TopHeight ?? HeightWithoutNode);
    }

    static void ShowRing(SceneObject ring, Vector3 position)
    {
        ring.Transform.Position = position;
        ring.SetActive(true);
    }

    IEnumerable<KZCharacterBase> LivingOf(bool isLeft) =>
        (isLeft ? SelfRoundPlayers : EnemyRoundPlayers).Values.Where(static character => !character.IsDeadState());

    SceneObject[] RingsOf(bool isLeft) => isLeft ? _greenWaitStatusArray : _redWaitStatusArray;

    void MarkOne(KZCharacterBase target)
    {
        var ring = SceneObject.Copy(RingsOf(target.isLeftSide)[target.runData.iBulk - 1], _chSelectEffect!.Transform);
        _tempWaitStatusList.Add(ring);
        ShowRing(ring, target.Transform.Position);
    }

    /// <summary>Puts one ring below the characters that stand without a gap from the first position to the last.</summary>
    /// <param name="positions">Count from 1.</param>
    void MarkGroup(int[] positions, bool isLeft, bool isContainBulk)
    {
        if (positions is not [int position, ..]) return;
        KZCharacterBase? first = null, last = null;
        int slots = 0;
        while (position <= positions[^1])
        {
            var member = GetRoundPlayer(KZGameBattleHelper.GetSDBattlePosition(position), isLeft, isContainBulk);
            if (!member) break;
            if (!first) first = member;
            last = member;
            slots += member.runData.iBulk;
            position = (int)member.runData.battleStandPos + member.runData.iBulk + 1;
        }
        if (!first || !last) return;

        var lastSlot = last.runData.battleStandPos + last.runData.iBulk - 1;
        var middle = first == last
            ? first.Transform.Position
            : (GetBattleStandPosition(first.runData.battleStandPos, isLeft) + GetBattleStandPosition(lastSlot, isLeft)) / 2;
        ShowRing(RingsOf(isLeft)[slots - 1], middle);
    }
}
