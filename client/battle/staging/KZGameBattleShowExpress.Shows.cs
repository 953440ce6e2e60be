/*
 * Plays the opening and closing shows as chains. CreateBattleShowReels fills
 * _waitSdChapterReelList; PlayNextReel takes the first row and CreateBattleReel plays it, with an
 * end callback that calls PlayNextReel again. When the list is empty, the show ends and
 * OnReelFinish is raised. Hero exits, started by actor events, can hold back the end of the
 * closing through _fMaxHeroExitTime and _nMaxHeroExitCount. OnEnterBattle has to reset the
 * finished flags first, because a set IsShowingOffFinished keeps the closing from ending again.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;

namespace KZ;

// The opening and the closing show: chains of cutscenes that the battle's row names.
public sealed partial class KZGameBattleShowExpress
{
    /// <summary>The cutscenes that are still to come.</summary>
    readonly List<SDChapterReel> _waitSdChapterReelList = [];

    /// <summary>When the last of the heroes' exits ends, by <see cref="AppHelper.time"/>; 0 without one.</summary>
    float _fMaxHeroExitTime;

    /// <summary>The number of exits that are playing.</summary>
    int _nMaxHeroExitCount;

    /// <summary>Called with true when the opening has ended, with false when the closing has.</summary>
    public Action<bool>? OnReelFinish;

    /// <summary>
    /// ExecShowCmd leaves the camera turns in their queue until this is true.
    /// </summary>
    public bool IsShowingOnFinished { get; private set; }
    public bool IsShowingOffFinished { get; private set; }

    /// <summary>Starts the closing show, unless it is already playing.</summary>
    public void OnBattleWinOverEvent()
    {
        if (KZBattleStatus.isExitingBattle) return;
        KZBattleStatus.isExitingBattle = true;
        Manager.LoadResultPictures();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_HUD_OP, new() { intParam1 = 0 });
        // If the flag was cleared during the calls above, no show starts.
        if (KZBattleStatus.isExitingBattle) CreateBattleShowReels(false);
    }

    void CreateBattleShowReels(bool isShowOn)
    {
        // A repeated call restarts the chain instead of lengthening it.
        _waitSdChapterReelList.Clear();
        string? shows = Manager.pChapterBattleTrig?.BTReelShow;
        if (!SDHelper.GetSDIsZeroString(shows))
        {
            // The first entry names the opening's package, the second the closing's. With the
            // entries A and B, the closing plays the rows of package B by ascending Order.
            string? package = ConvertHelper.AToStrArray(shows).ElementAtOrDefault(isShowOn ? 0 : 1);
            _waitSdChapterReelList.AddRange(SDChapterReel.GetStrEleMap()!.Values.Cast<SDChapterReel>()
                .Where(reel => reel.ReelPackageID == package).OrderBy(static reel => reel.Order));
            if (isShowOn)
            {
                var focus = Manager.enterBattleFocusPos;
                Manager.GetEnterBattleStandObejct().Transform.Position = new(focus.x, focus.y, 0);
                KZBattleStatus.isEnteringBattle = true;
            }
            else KZBattleStatus.isExitingBattle = true;
        }
        PlayNextReel(isShowOn);
    }

    void PlayNextReel(bool isShowOn)
    {
        if (_waitSdChapterReelList is [var next, ..])
        {
            // Removed before its cutscene is created, so a row whose cutscene can't be created is
            // skipped, and the calls between the two methods come to an end.
            _waitSdChapterReelList.RemoveAt(0);
            CreateBattleReel(next, isShowOn);
        }
        else if (isShowOn) OnShowOnReelFinish();
        else OnShowOffReelFinish();
    }

    void CreateBattleReel(SDChapterReel row, bool isShowOn)
    {
        var cutscene = StagedReel.Create(row.ReelResPath, EntityRoot, isShowOn ? "BattleReelShowOn" : "BattleReelShowOff");
        if (!cutscene)
        {
            PlayNextReel(isShowOn);
            return;
        }
        bool isWon = Manager.EnemyRoundPlayers.Count == 0;
        foreach (var hero in Manager.SelfRoundPlayers.Values)
        {
            // Actor names count from 1: a hero whose stand position has the value 2 is bound as
            // Self_03 and, once no enemy is left, also as Winner_03.
            int place = (int)hero.runData.battleStandPos + 1;
            StagedReel.BindIfPresent(cutscene, $"Self_0{place}", hero.Object);
            if (isWon) StagedReel.BindIfPresent(cutscene, $"Winner_0{place}", hero.Object);
            // Through this handler a HeroBattleExitShow event in the cutscene reaches ExitHero
            // with the right hero.
            hero.reelEvents = (type, param) => OnReelActorEvent(type, param, hero, false);
        }

        var stand = Manager.GetEnterBattleStandObejct();
        if (isShowOn) BindEnemies(cutscene);
        else
        {
            stand.Transform.Position -= DirectorCamera.position;
            stand.Transform.EulerAngles = -DirectorCamera.rotation.EulerAngles;
        }
        StagedReel.BindIfPresent(cutscene, "Main_Pos", stand);
        // Remembered so that the delayed callback can tell this battle's root from a destroyed one
        // or that of a later battle. In both cases the chain stops without raising OnReelFinish.
        var battle = EntityRoot;
        AppHelper.SharedDelayCallback(2, () =>
        {
            // The battle may have ended meanwhile.
            if (!battle || battle != EntityRoot) return;
            StagedReel.Play(cutscene, row.SectionName, WrapMode.Once, out _, () => PlayNextReel(isShowOn));
        });
    }

    void BindEnemies(Cutscene cutscene)
    {
        // Enemies are numbered in the order of the dictionary, not by their slots as the heroes
        // are: the first is Target_01.
        int number = 0;
        foreach (var enemy in Manager.EnemyRoundPlayers.Values)
            StagedReel.BindIfPresent(cutscene, $"Target_0{++number}", enemy.Object);
        cutscene.cutsceneRefObjects = new();
        AddReference("focusCenter", KZGameBattleBooter.s_pFocusObject);
        AddReference("battleCenter", KZGameBattleBooter.s_pBattleCenterObject);

        void AddReference(string name, SceneObject? target)
        {
            if (target) cutscene.cutsceneRefObjects!.AddRef(name, target);
        }
    }

    void OnShowOnReelFinish()
    {
        // The flags are set before the callback, so its subscribers already see the opening as
        // finished.
        KZBattleStatus.isHasCharacterMoving = true;
        IsShowingOnFinished = true;
        OnReelFinish?.Invoke(true);
    }

    void OnShowOffReelFinish()
    {
        KZBattleStatus.isHasCharacterMoving = true;
        // While an exit is pending, _HeroBattleExitShow ends the closing instead. If it has done
        // so before the chain ran out, nothing is left to do here.
        if (!IsShowingOffFinished && _fMaxHeroExitTime <= 0) EndClosing();
    }

    void EndClosing()
    {
        IsShowingOffFinished = true;
        KZBattleStatus.isExitingBattle = false;
        OnReelFinish?.Invoke(false);
    }

    /// <summary>Plays a hero's exit during the closing show, which doesn't end before the last exit.</summary>
    void ExitHero(KZCharacterBase hero)
    {
        if (hero.runData.sdCharModel?.Exit is not { Length: > 0 } name) return;
        var status = CreateCharacterStatus(hero);
        if (!status || status.GetSectionByName(name) is not { } section) return;
        // Counted before the play starts, because the callback, which counts down, may be called
        // during it.
        _nMaxHeroExitCount++;
        float endTime = 0;
        // Forced, because TryPlayStatusSection would otherwise return without using the callback
        // if the status cutscene were already playing in this mode, and the count would never go
        // down.
        TryPlayStatusSection(hero, section, WrapMode.Once, ref endTime, _HeroBattleExitShow, force: true);
        // The callback of an exit that can't be played has been called already.
        if (_nMaxHeroExitCount > 0) _fMaxHeroExitTime = Math.Max(_fMaxHeroExitTime, AppHelper.time + endTime);
    }

    void _HeroBattleExitShow()
    {
        _nMaxHeroExitCount--;
        // Without an end time, the callback came from within ExitHero, before an exit was
        // registered.
        if (IsShowingOffFinished || _fMaxHeroExitTime <= 0) return;
        // Waits only while time and exits both remain. With exits ending at 102 and 104, the
        // callback at 102 leaves one exit and returns; the one at 104 leaves none and ends the
        // closing.
        if (AppHelper.time < _fMaxHeroExitTime && _nMaxHeroExitCount > 0) return;
        _fMaxHeroExitTime = 0;
        _nMaxHeroExitCount = 0;
        EndClosing();
    }
}
