using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;

namespace KZ;

/// <summary>
/// Shows one skill, whose result has been decided already. It plays the skill's cutscene and handles its actor events: characters come to
/// their show positions, react to hits and return to their slots.
/// </summary>
public sealed partial class KZGameBattleSkillExpress
{
    public enum ExpressType
    {
        /// <summary>Icon shows come before the cutscene.</summary>
        _PRE_SKILL_TYPE = 0,
        _SKILL_TYPE = 1,
    }

    /// <summary>The skill ends this many seconds after its length, even if its cutscene hasn't called back.</summary>
    const double EndTolerance = 0.1;

    const float PreShowLength = 1;

    readonly SDBattleReel? _pSDSkillReel;
    readonly KZBattleSkillContext _pSkillCtx;

    /// <summary>The caster.</summary>
    readonly KZCharacterBase? _selfPtr;

    /// <summary>Sorted by stand slot.</summary>
    readonly List<KZCharacterBase> _lTargets = [];

    /// <summary>Null when the skill has no performance.</summary>
    Cutscene? _pCutscene;

    /// <summary>The parent of all cutscenes of the skill.</summary>
    SceneObject? _pSkillAttach;

    KZGameBattleSkillPreShow? _preSkillShow;
    ExpressType _expressType = ExpressType._SKILL_TYPE;
    bool _bIsSkillReelFinish;

    /// <summary>When the performance may end, in seconds from the start of the main section.</summary>
    float _fLength;

    /// <summary>The seconds since the main section started.</summary>
    float _fDuration;

    /// <summary>Creates the cutscene and binds its actors, but plays nothing yet.</summary>
    /// <param name="sExprID">The key of the <see cref="SDBattleReel"/>.</param>
    public KZGameBattleSkillExpress(string sExprID, KZBattleSkillContext context)
    {
        _pSkillCtx = context;
        _pSDSkillReel = SDBattleReel.GetElement(sExprID).OrLog(sExprID);

        _selfPtr = Manager.GetRoundPlayer(context.iSourceId);
        if (_selfPtr) Join(_selfPtr, isSource: true);
        foreach (int id in context.iTargetsId ?? [])
        {
            var target = Manager.GetRoundPlayer(id);
            if (!target) continue;
            Join(target, isSource: false);
            _lTargets.Add(target);
        }
        var mainTarget = _lTargets.FirstOrDefault();
        _lTargets = [.. _lTargets.OrderBy(static target => target.runData.battleStandPos)];

        string path = _CreateReelCutscene();
        if (!_pCutscene) return;
        _pSkillAttach = _pCutscene.Transform.Parent!.Object;
        float enemyRate = SDHelper.GetSDConfigValueFloat("EnemyReelRate");
        _pCutscene.playbackSpeed = enemyRate > 0 && !IsSelfLeft ? enemyRate : 1;
        _pCutscene.cutsceneTags = TagsFor(path);
        BindActors(_pCutscene, mainTarget);
    }

    /// <summary>The skill that is shown, with the numbers that appear at the hit.</summary>
    public KZGameBattleSkill? bindSkill { get; set; }

    public bool IsEnterred { get; private set; }

    /// <summary>Whether the main section has ended.</summary>
    public bool IsSkillReelFinish => _bIsSkillReelFinish;

    /// <summary>False while icons are shown before the skill.</summary>
    public bool IsPreShowDone => _preSkillShow is null;

    /// <summary>Whether no character is moving to another slot.</summary>
    public bool isRoundStateOK => Manager.curRound is null or { nRoundState: 0 };

    public bool IsExprFinished => IsPreShowDone && _bIsSkillReelFinish && isRoundStateOK;

    static KZGameBattleMgr Manager => KZGameBattleMgr.getInstance;

    bool IsSelfLeft => !_selfPtr || _selfPtr.isLeftSide;

    public void OnEnterSkill()
    {
        _bIsSkillReelFinish = false;
        IsEnterred = true;
        if (_pSkillCtx.buffIconShowIDs is { Count: > 0 }) _expressType = ExpressType._PRE_SKILL_TYPE;
        if (_expressType == ExpressType._SKILL_TYPE) _PlayReel();
        else _PlayPreSkillShow();
    }

    public void OnTickSkill(float dt)
    {
        if (_preSkillShow is not null)
        {
            _TickPreSkillShow(dt);
            return;
        }
        _fDuration += dt;
        if (_fLength + EndTolerance < _fDuration) _bIsSkillReelFinish = true;
        // Moves that the skill has caused wait for a signal, which not every cutscene sends.
        if (_bIsSkillReelFinish && !isRoundStateOK) Manager.curRound!.IsDoMovingRePosition = true;
    }

    /// <summary>Stops the main cutscene. Those that are taking characters back to their slots play on.</summary>
    public void OnExitSkill()
    {
        if (_selfPtr) Leave(_selfPtr);
        foreach (var target in _lTargets)
            if (target && target != _selfPtr) Leave(target);
        ShowNewShapes();

        if (_pCutscene)
        {
            if (!_pCutscene.groups.Exists(static group => group.name == "shot"))
                foreach (var camera in _pCutscene.GetAllBelow<ShotCamera>(inactive: true)) SceneObject.Destroy(camera.Object);
            if (_pCutscene.isActive) _pCutscene.Stop(Cutscene.StopMode.Skip);
        }
        _lTargets.Clear();
        _lPosTargets.Clear();
        _mShowingPos.Clear();
        bindSkill = null;
    }

    /// <summary>Plays a further cutscene of the skill. When it ends, or can't play, it runs the action.</summary>
    public Cutscene? PlayReel(Cutscene? cutscene, string section, Action? extraAction)
    {
        StagedReel.Play(cutscene, section, WrapMode.Once, out float endTime, () =>
        {
            KZBattleStatus.isHasCharacterMoving = true;
            extraAction?.Invoke();
        });
        _fLength = Math.Max(_fLength, _fDuration + endTime);
        return cutscene;
    }

    public int GetTargetOffsetPos(int n) => n < 2 ? 0 : n * (n - 1) / 2;

    void _PlayPreSkillShow()
    {
        _preSkillShow = new(_pSkillCtx);
        _preSkillShow.OnEnterSkill();
        _fLength = PreShowLength;
    }

    void _TickPreSkillShow(float dt)
    {
        _preSkillShow!._PlaySkillPreShow(dt);
        if (!_preSkillShow.IsAllShowDone) return;
        _preSkillShow = null;
        _PlayReel();
    }

    /// <summary>Plays the main section.</summary>
    void _PlayReel()
    {
        bool isPlaying = _pCutscene && StagedReel.Play(
            _pCutscene, _pSDSkillReel!.SectionName, WrapMode.Once, out _fLength, () => _bIsSkillReelFinish = true);
        if (isPlaying)
        {
            _fLength = Math.Max(_fLength, SDHelper.GetSDSeconds(_pSDSkillReel!.ProtectDuration));
            return;
        }
        // No cutscene will send the events that show the reactions and the numbers.
        _bIsSkillReelFinish = true;
        DoReelGetHit();
        FireTips();
    }

    /// <summary>Returns the path of the cutscene.</summary>
    string _CreateReelCutscene()
    {
        if (_pSDSkillReel is not { } row) return "";
        var record = row.PerformanceType == 0 ? null : KZReelBuilder.BuildCsharpSkillReelData(row.ID);
        // The rows are faulty, which has been logged.
        if (row.PerformanceType != 0 && record is null) return "";
        string path = record?.reelPath ?? row.ReelPath;
        _pCutscene = StagedReel.Create(path, null, _pSkillCtx.sSkillId!, flip: !IsSelfLeft);
        if (_pCutscene && record is not null) KZReelBuilder.BuildReel(_pCutscene, record);
        return path;
    }

    CutsceneTags TagsFor(string path) => new()
    {
        CutSceneTagId = _pSkillCtx.sSkillId ?? "",
        CutScenePath = path,
        keyValue =
        {
            ["Miss"] = _pSkillCtx.skillHitTag == KZSkillHitType.Miss ? 1 : 0,
            ["Hit"] = _pSkillCtx.skillHitTag == KZSkillHitType.Hit ? 1 : 0,
            ["HitCrit"] = _pSkillCtx.skillHitTag == KZSkillHitType.Crit ? 1 : 0,
        },
    };

    void BindActors(Cutscene cutscene, KZCharacterBase? mainTarget)
    {
        if (_selfPtr) cutscene.SetGroupActorOfName("self", _selfPtr.Object);
        if (mainTarget) cutscene.SetGroupActorOfName("target", mainTarget.Object);

        if (_selfPtr && _pSkillCtx.selfShapedCharacter > 0) BindShapes(cutscene, _selfPtr, "selfShaped", "selfPrevious");
        var shaped = _pSkillCtx.targetShapedCharacters ?? [];
        for (int i = 0; i < shaped.Count; i++)
        {
            var target = Manager.GetRoundPlayer(shaped[i]);
            if (target) BindShapes(cutscene, target, $"targetShaped_0{i + 1}", $"targetPrevious_0{i + 1}");
        }

        if (!_selfPtr) return;
        for (int i = 0; i < _selfPtr.ChildCharacters.Count; i++)
            StagedReel.BindIfPresent(cutscene, $"selfChild0{i + 1}", _selfPtr.ChildCharacters[i].Object);
    }

    /// <summary>Binds the newest model and the one that it replaces.</summary>
    static void BindShapes(Cutscene cutscene, KZCharacterBase character, string newest, string previous)
    {
        StagedReel.BindIfPresent(cutscene, newest, character.prefabTrans!.Object);
        var old = character.GetPrefabTransByOffset(1);
        if (old) StagedReel.BindIfPresent(cutscene, previous, old.Object);
    }

    /// <summary>Shows the new models of transformed characters, in case the cutscene hasn't done so.</summary>
    void ShowNewShapes()
    {
        if (_selfPtr && _pSkillCtx.selfShapedCharacter > 0) _selfPtr.ShowNewestModel();
        foreach (int id in _pSkillCtx.targetShapedCharacters ?? [])
        {
            var target = Manager.GetRoundPlayer(id);
            if (target) target.ShowNewestModel();
        }
    }

    void Join(KZCharacterBase character, bool isSource)
    {
        character.reelEvents = (type, param) => OnReelEvent(type, param, character, isSource);
        character.DoSetPixelDepth(true);
    }

    void Leave(KZCharacterBase character)
    {
        if (character.blurHelper) character.blurHelper.isOmitBlur = false;
        character.reelEvents = null;
        if (!character.IsDeadState() && !_hsBacked.Contains(character.instanceId)) PutOnSlot(character);
    }
}
