using System.Collections.Generic;
using System.Linq;
using Engine;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// Moves characters to their show positions for the skill, and back to their slots.
public sealed partial class KZGameBattleSkillExpress
{
    /// <summary>
    /// The keys of the show positions, see <see cref="SDBattleShowPos"/>. A group of k characters takes the k keys from
    /// k(k-1)/2 after the first one.
    /// </summary>
    const int OwnSideKey = 1, AttackerKey = 10, AttackedKey = 15, MirroredKey = 100;

    readonly Dictionary<int, SceneObject?> _mShowingPos = [];

    /// <summary>The instance ids of the characters that were brought to their show positions, and of those that were taken back.</summary>
    readonly HashSet<int> _hsShowed = [], _hsBacked = [];

    /// <summary>The targets and the caster by stand slot; filled when first needed.</summary>
    readonly List<KZCharacterBase> _lPosTargets = [];

    /// <summary>The character's show position; null, and logged, when there is none.</summary>
    /// <param name="preferredSlot">From 1 on. Only used for a caster whose targets are on the other side.</param>
    public SceneObject? GetShowingPosObject(KZCharacterBase holder, int preferredSlot)
    {
        if (!_mShowingPos.ContainsKey(holder.instanceId)) ChoosePlaces(holder, preferredSlot);
        return _mShowingPos.GetValueOrDefault(holder.instanceId);
    }

    void ChoosePlaces(KZCharacterBase holder, int preferredSlot)
    {
        bool isAcross = _lTargets is [var first, ..] && first.isLeftSide != IsSelfLeft;
        if (!isAcross)
        {
            if (_lPosTargets.Count == 0)
                _lPosTargets.AddRange(_lTargets.Append(_selfPtr!).Distinct().OrderBy(static one => one.runData.battleStandPos));
            int start = OwnSideKey + GetTargetOffsetPos(_lPosTargets.Count);
            for (int i = 0; i < _lPosTargets.Count; i++) ChoosePlace(_lPosTargets[i], start + i);
        }
        else if (holder == _selfPtr)
        {
            ChoosePlace(holder, AttackerKey + preferredSlot + (IsSelfLeft ? 0 : MirroredKey));
        }
        else
        {
            int start = AttackedKey + GetTargetOffsetPos(_lTargets.Count);
            for (int i = 0; i < _lTargets.Count; i++) ChoosePlace(_lTargets[i], start + i + (IsSelfLeft ? 0 : MirroredKey));
        }
    }

    void ChoosePlace(KZCharacterBase character, int key)
    {
        var place = Manager.ShowingPosMap.GetValueOrDefault(key);
        if (!place) Logger.LogErr($"The battle has no show position {key}");
        _mShowingPos[character.instanceId] = place;
    }

    /// <summary>Brings a character out to its show position, once in a skill.</summary>
    void DoReelShowing(KZCharacterBase holder, string? param)
    {
        if (!_hsShowed.Add(holder.instanceId)) return;
        if (holder.blurHelper) holder.blurHelper.isOmitBlur = true;
        int preferred = int.TryParse(param, out int number) && number > 0 ? number : 1;
        var place = GetShowingPosObject(holder, preferred);
        if (!place) return;

        var cutscene = StagedReel.Create(_pSDSkillReel!.ReelEnterPath, _pSkillAttach, $"{_pSkillCtx.sSkillId}_ENTER_{holder.Name}");
        if (cutscene)
        {
            cutscene.SetGroupActorOfName("self", holder.Object);
            cutscene.SetGroupActorOfName("Self_EnterPos", place);
        }
        PlayReel(cutscene, "NPC_Enter", () => holder.buffContainer.OnSkillPullOutEvent(false));
        holder.buffContainer.OnSkillPullOutEvent(true);
    }

    /// <summary>Takes a character back to its slot, once in a skill. The round waits for it. Dead characters stay, except bosses.</summary>
    void DoReelBacking(KZCharacterBase holder)
    {
        if ((holder.IsDeadState() && !holder.isBoss) || !_hsBacked.Add(holder.instanceId)) return;

        var cutscene = StagedReel.Create(_pSDSkillReel!.ReelBackPath, _pSkillAttach, $"{_pSkillCtx.sSkillId}_BACK_{holder.Name}");
        if (cutscene)
        {
            cutscene.SetGroupActorOfName("self", holder.Object);
            cutscene.SetGroupActorOfName("Self_BackPos", SlotOf(holder));
        }
        KZBattleStatus.iBackingReelCount++;
        PlayReel(cutscene, "NPC_Back", () =>
        {
            holder.buffContainer.OnSkillBackOutEvent(false);
            holder.DoSetPixelDepth(false);
            KZBattleStatus.iBackingReelCount--;
            // Stays set after the section has played. Null means that it is missing, so nothing has moved the character.
            if (!cutscene || cutscene.playingSection is null) PutOnSlot(holder);
        });
        holder.buffContainer.OnSkillBackOutEvent(true);
    }

    /// <summary>The marker of the slot that the character stands on or moves to, or that it had before it was imprisoned.</summary>
    static SceneObject? SlotOf(KZCharacterBase character)
    {
        var data = character.runData;
        var slot = data.battleStandPos == _E_POS_INVALID ? data.lastBattleStandPos : data.waitSetBattleStandPos;
        return Manager.GetBattleStandPosAgent(slot, character.isLeftSide, data.iBulk);
    }

    /// <summary>Puts a character on its slot without a cutscene.</summary>
    static void PutOnSlot(KZCharacterBase character)
    {
        var slot = SlotOf(character);
        if (!slot) return;
        var place = slot.Transform.Position;
        character.MoveTo(place.x, place.y, place.z);
        character.DoSetPixelDepth(false);
    }
}
