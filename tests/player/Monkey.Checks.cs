using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.player;

// The checks that must hold at any time.
sealed partial class Monkey
{
    /// <summary>
    /// The run fails when nothing new has been seen for this many seconds of game time. A long frame counts like a usual one, because
    /// a tap takes two frames of any length.
    /// </summary>
    const float Patience = 60;

    /// <summary>The distance from the middle of a road to its end, including what is visible beyond.</summary>
    const float RoadEnd = 22;

    /// <summary>
    /// How much the scripts' values and the heap, in MB, may grow between two visits to the menu. Modules and templates stay loaded once
    /// they have been used.
    /// </summary>
    const int MoreHeld = 15, MoreReferences = 30, MoreHeap = 40;

    readonly HashSet<string> _seen = [];

    /// <summary>The render textures that cameras have used since the last visit to the menu.</summary>
    readonly HashSet<RenderTexture> _textures = [];

    int _readLines;

    /// <summary>The seconds since something new was seen.</summary>
    float _idle;

    /// <summary>The counts at the first visit to the menu with the same number of loaded bundles.</summary>
    Living? _living;
    long _heap;

    void AssertNothingIsLeft()
    {
        Disk.Current = new();
        _road.Game.Step(150);
        if (Finger.Reach("Journey") is null) return;
        var now = Living.Count(_road.Game);
        // Scripts and host can refer to each other in a chain, of which each garbage collection frees only one link.
        for (int i = 0; i < 4; i++) now = Living.Count(_road.Game);
        long heap = GC.GetTotalMemory(forceFullCollection: true) >> 20;
        var shown = SceneObject.FindAll<Camera>().Select(static camera => camera.TargetTexture);
        Assert.DoesNotContain(_textures.Except(shown), static texture => texture);
        _textures.Clear();
        if (_living is { } before)
        {
            Assert.Equal((before.Entities, before.Effects, before.Listeners, before.Sounds),
                (now.Entities, now.Effects, now.Listeners, now.Sounds));
            Assert.True(now.Objects <= before.Objects && now.Routines <= Math.Max(before.Routines, 1), $"{now}, not {before}");
            bool hasGrown = now.Held > before.Held + MoreHeld
                || now.References > before.References + MoreReferences
                || heap > _heap + MoreHeap;
            Assert.False(now.Bundles == before.Bundles && hasGrown, $"{now} in {heap} MB, not {before} in {_heap} MB");
            if (now.Bundles == before.Bundles) return;
        }
        _living = now;
        _heap = heap;
    }

    void AssertNoErrors()
    {
        var log = _road.Game.Log;
        lock (log)
        {
            for (; _readLines < log.Count; _readLines++)
            {
                var (kind, text) = log[_readLines];
                if (kind is not (LogKind.Error or LogKind.Exception)) continue;
                if (!IsExpected(text)) Assert.Fail(text);
                Note(text);
            }
        }
    }

    void AssertProgress()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        bool isOnRoad = hero && KZBattleStatus.IsInLevel && !KZBattleStatus.isInBattle;
        Assert.True(!isOnRoad || Math.Abs(hero!.Transform.Position.x) < RoadEnd, $"The hero has left the road: {Look()}");
        foreach (var camera in SceneObject.FindAll<Camera>())
            if (camera.TargetTexture) _textures.Add(camera.TargetTexture);
        if (_seen.Add(Look())) _idle = 0;
        Assert.True(_idle < Patience, $"Nothing new comes: {Look()}. Within reach: {Reachable()}");
        if (Finger.Reach("Journey") is not null) _seen.Clear();
    }

    static string Reachable() => string.Join(' ',
        SceneObject.FindAll<Selectable>().Where(static one => Finger.Reach(one.Object) is not null).Select(static one => one.Name));

    static string Look()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        string place = hero ? $"floor {hero.curFloor} at {hero.Transform.Position.x:0}" : "no level";
        string battle = KZBattleStatus.isInBattle
            ? $"round {KZBattleStatus.curRound}.{KZGameBattleMgr.getInstance.curRound?.roundActionIndex}"
            : "no battle";
        var views = SceneObject.FindAll<UIBaseView>().Select(static view => view.Name).Distinct().Order();
        return $"{SceneManager.ActiveScene.Name}, {place}, {battle}: {string.Join(' ', views)}";
    }
}
