/*
 * Turns the events that actors raise during a skill into movements, hit reactions, tips and
 * effects. OnReelEvent picks the handler and decides whether the caster, the holder or the whole
 * of _lTargets is affected; most handlers then create a cutscene and hand it to PlayReel. Events
 * may repeat within a skill, so _fallen, _hsShowed and the clearing of effectNodes keep deaths,
 * entrances and trigger tips from being shown twice. Backing relies on an earlier Showing, which
 * sets _lShowedTargets.
 */
using System.Collections.Generic;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

// Handles the actor events of the skill's cutscene.
public sealed partial class KZGameBattleSkillExpress
{
    /// <summary>The instance ids of the characters whose death the skill has shown. Further strokes don't show it again.</summary>
    readonly HashSet<int> _fallen = [];

    /// <summary>Null until the targets are brought out.</summary>
    List<KZCharacterBase>? _lShowedTargets;

    /// <param name="isSrc">Whether the event comes from the caster, and not from a target.</param>
    public void OnReelEvent(ActorEventType type, string? param, KZCharacterBase holder, bool isSrc)
    {
        switch (type)
        {
            // Has to stand before the general case: the caster's first Showing brings out the
            // caster, and a later one falls through to the next case and brings out the targets.
            case ActorEventType.Showing when isSrc && !_hsShowed.Contains(holder.instanceId):
                DoReelShowing(holder, param);
                break;
            case ActorEventType.Showing:
                foreach (var target in _lTargets) DoReelShowing(target, param);
                // Backing uses this list, so it takes back those who were brought out even if
                // _lTargets refers to another list by then.
                _lShowedTargets = _lTargets;
                break;
            case ActorEventType.Backing when isSrc:
                DoReelBacking(holder);
                break;
            case ActorEventType.Backing:
                // Does nothing if the targets were never brought out.
                foreach (var target in _lShowedTargets ?? []) DoReelBacking(target);
                break;
            case ActorEventType.GetHit:
                DoReelGetHit();
                break;
            case ActorEventType.ShuffleMove:
                DoReelShuffleMove(holder);
                break;
            case ActorEventType.GetHitTips:
                FireTips();
                break;
            // An id without a row matches no case, so the event is ignored.
            case ActorEventType.PlayEffect when SDBattleEffect.GetElement(param ?? "") is { } effect:
                // An event from any target plays the effect on all targets, not just on the one
                // that raised it.
                if (holder == _selfPtr) DoReelPlayEffect(effect, holder);
                else foreach (var target in _lTargets) DoReelPlayEffect(effect, target);
                break;
            case ActorEventType.BATTLE_HUD_SHOW or ActorEventType.BATTLE_HUD_HIDE or ActorEventType.DissolvingChar:
                Manager.battleShowExpress.OnReelActorEvent(type, param, holder, false);
                break;
            case ActorEventType.OtherMoving when Manager.curRound is { } round:
                round.IsDoMovingRePosition = true;
                break;
            case ActorEventType.PlayUIEffectTrigger:
                KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(param ?? "", null);
                break;
            case ActorEventType.DoShape when holder.prefabTrans:
                holder.prefabTrans.SiblingIndex = 0;
                break;
        }
    }

    void DoReelGetHit()
    {
        foreach (var target in _lTargets) React(target);
    }

    void React(KZCharacterBase target)
    {
        // Returning here also keeps a further stroke from rewinding a death that is being shown.
        if (target.runData is not { sdCharModel: { } model } || _fallen.Contains(target.instanceId)) return;
        var status = Manager.battleShowExpress.CreateCharacterStatus(target);
        if (status) status.RewindNoUndo();
        if (target.runData.IsHpDead)
        {
            // Noted at once, because the state only becomes E_DEAD in the callback below.
            _fallen.Add(target.instanceId);
            PlayReel(status, model.Dead, () => target.SetNextStateType(KZCharacterState.StateType.E_DEAD));
            return;
        }

        string section = model.GetHit;
        if (target.ChangedAnims.TryGetValue(KZChangeAnimationType.GetHit, out string? changed))
        {
            // A replacement that is empty, or that the status cutscene has no section for, leaves
            // the model's own GetHit section in use.
            if (changed == "") Logger.LogErrChannel(LoggerChannel.Battle, "pHolder.ChangedAnims is null {0}", target.Name);
            else if (status && status.GetSectionByName(changed) is not null) section = changed;
        }
        PlayReel(status, section, null);
        // The children play the same section at the speed of the character's status cutscene, or
        // at 1 without one.
        target.PlayChildStatusReel(section, status ? status.playbackSpeed : 1, WrapMode.Once);
    }

    /// <summary>Shows the numbers and words of the hits, and the tips of the triggers.</summary>
    void FireTips()
    {
        bindSkill?.FireHpTip();
        bindSkill?.FireMissTips();
        _FireTriggerHitTips();
    }

    void _FireTriggerHitTips()
    {
        if (_pSkillCtx.effectNodes is not { } nodes) return;
        // Taken out of the context before the tips are queued, so the next GetHitTips event
        // doesn't queue them again.
        _pSkillCtx.effectNodes = null;
        foreach (var node in nodes) Manager.battleShowExpress.TryFireTips(node.effectTipsID, node.parameter!, false);
    }

    void DoReelPlayEffect(SDBattleEffect effect, KZCharacterBase holder)
    {
        var cutscene = StagedReel.Create(effect.ReelEffectPath, _pSkillAttach, $"{holder.Name}_EFFECT");
        if (cutscene) cutscene.SetGroupActorOfName("self", holder.Object);
        PlayReel(cutscene, effect.SectionName, null);
    }

    void DoReelShuffleMove(KZCharacterBase holder)
    {
        // The first target stands for all: its side chooses the row and the left or right path.
        if (_lTargets is not [var first, ..] || GetTweakReel(first) is not { } row) return;
        var cutscene = StagedReel.Create(first.isLeftSide ? row.LeftReelPath : row.RightReelPath, _pSkillAttach, $"{holder.Name}_EFFECT");
        // Actors are named from 1, in the order of _lTargets: the first target is 1P, the second
        // 2P.
        for (int i = 0; cutscene && i < _lTargets.Count; i++) cutscene.SetGroupActorOfName($"{i + 1}P", _lTargets[i].Object);
        PlayReel(cutscene, row.ReelSection, null);
    }

    /// <summary>The first row for the number of targets and the side on which they stand.</summary>
    SDBattleShufflePos? GetTweakReel(KZCharacterBase firstTarget)
    {
        // Tag 0 means that the targets are on the caster's side, 1 that they are across. A caster
        // on the left with three targets on the right needs a row with Tag 1 and Count 3.
        int tag = firstTarget.isLeftSide == IsSelfLeft ? 0 : 1;
        foreach (SDBattleShufflePos row in SDBattleShufflePos.GetIntEleMap()!.Values)
            if (row.Tag == tag && row.Count == _lTargets.Count) return row;
        // Without a matching row the skill goes on, but the targets aren't shuffled.
        Logger.LogErr($"SDBattleShufflePos has no row with Tag {tag} and Count {_lTargets.Count}");
        return null;
    }
}
