using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Engine;
using Engine.Pointers;
using Engine.UI;
using KZ;
using Nimbo;
using Player;

namespace Tests.player;

/// <summary>
/// Plays the whole game at random. Mostly it goes on like the automatic players, so that it gets everywhere. In between it presses
/// any control, and the device gets into trouble. The state of the game is checked after each frame.
/// </summary>
sealed partial class Monkey : IFrameStepper, IDisposable
{
    static readonly string[] s_waysBack = ["Close", "Free", "Cancel", "Stay", "Ok", "Confirm", "Take", "Revive"];

    /// <summary>The buttons that end or repair the game. They are pressed seldom, because starting again takes long.</summary>
    static readonly string[] s_restarts = ["Exit", "Repair"];

    readonly Random _chance;
    readonly Road _road;
    readonly int _frames;
    readonly RandomFinger _meddler, _careful;
    readonly Traveller _traveller;
    readonly Queue<string> _notes = [];
    readonly HandClock _clock = new();

    int _javaCalls;

    public Monkey(SamplePackage sample, int seed, int frames)
    {
        _chance = new(seed);
        _frames = frames;
        // What developers see could cover the whole screen.
        _road = new(sample, "nothing") { IsDebug = false };
        _road.Services.GameServer.Received += (link, _) => _link = link;
        _meddler = new(this, _chance);
        _careful = new(this, _chance, s_restarts);
        _traveller = new(this, static _ => { });
    }

    public int Frame { get; private set; }

    public string Notes => string.Join('\n', _notes);

    bool IsOver => Frame >= _frames || Application.HasQuit;

    public void Dispose() => _road.Dispose();

    public void Play()
    {
        while (Frame < _frames)
        {
            Start();
            while (!IsOver)
            {
                float end = Time.Now + _chance.Next(20);
                GoOn(() => IsOver || Time.Now > end);
                for (int i = _chance.Next(8); i > 0 && !IsOver; i--) Meddle();
            }
        }
    }

    void IFrameStepper.Push(in InputRecord record)
    {
        if (record.Kind != InputKind.Move) Note($"{record.Kind} {NameAt(record.Position)}");
        Input.Push(record);
    }

    public void Step()
    {
        if (IsOver) return;
        MakeTrouble();
        AwaitServices();
        _road.Game.Step(1, NextLength());
        _clock.Move(TimeSpan.FromSeconds(Time.RealDelta));
        Frame++;
        AssertNoErrors();
        if (Application.HasQuit) return;
        _idle += Math.Min(Time.Delta, TestGame.Frame);
        if (MayChange) _owned = "";
        if (Frame % 10 > 0) return;
        AssertProgress();
        AssertBelongings();
    }

    void Start()
    {
        _road.Start();
        WallClock.Source = _clock;
        _javaCalls = _readLines = 0;
        _owned = "";
        _living = null;
        _seen.Clear();
        _textures.Clear();
        _idle = 0;
    }

    /// <summary>Closes what is open, or plays on, like a player who wants to get ahead.</summary>
    void GoOn(Func<bool> givesUp)
    {
        string entry = _chance.Next(2) == 0 ? "Journey" : "Skirmish";
        var back = SceneObject.FindAll<Selectable>()
            .Where(static one => s_waysBack.Contains(one.Name) && Finger.Reach(one.Object) is not null)
            .MinBy(static one => Array.IndexOf(s_waysBack, one.Name));
        if (back) Tap(() => back ? back.Object : null, givesUp);
        else if (SceneObject.Find("Machine") || KZBattleStatus.isInBattle) _traveller.GoOn(givesUp);
        else if (Finger.Reach("Journey") is not null)
        {
            AssertNothingIsLeft();
            Tap(() => SceneObject.Find(entry), givesUp);
        }
        else if (!_careful.Touch()) Step();
    }

    void Meddle()
    {
        if (_chance.Next(20) == 0) LetSomebodyFall();
        if ((_chance.Next(10) == 0 ? _meddler : _careful).Touch()) new Finger(this).Wait(_chance.NextSingle() * 0.3f);
        else Step();
    }

    /// <summary>A hero falls in a battle, or begins the next one of the journey without HP.</summary>
    void LetSomebodyFall()
    {
        if (!KZBattleStatus.IsInLevel && !KZBattleStatus.isInBattle) return;
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        var hero = party[_chance.Next(party.Count)].runtimeData;
        // Between battles only the hero that walks the level has a character, and must go on.
        if (hero.holder && (!BattlePlayer.Actor || hero.IsHpDead)) return;
        Note($"{hero.sCharacterName} falls");
        if (hero.holder) hero.ReduceHp(hero.iMaxHp);
        else hero.KeepLife(before: 0);
    }

    void Tap(Func<SceneObject?> find, Func<bool> givesUp) => new Finger(this).TapWhenReached(find, () => givesUp() || !find());

    /// <summary>
    /// No game time passes while other threads and services have to answer, which takes varying time. So the same seed plays the same game.
    /// </summary>
    void AwaitServices()
    {
        var phone = _road.Phone;
        if (_javaCalls != phone.Calls.Count)
        {
            _javaCalls = phone.Calls.Count;
            phone.Link.LastAnswer.Wait();
            using ManualResetEventSlim answered = new();
            JavaRuntime.Answer(answered.Set);
            answered.Wait();
        }
        while (!Application.HasQuit && (Http.IsBusy || IsUpdating))
        {
            _road.Game.Step(1, 0);
            Thread.Yield();
        }
    }

    /// <summary>Whether threads compare, check or unpack files. While the player is asked something, they wait.</summary>
    static bool IsUpdating => !Road.IsUp && Road.Notice is null && Road.Question is null && HotUpdater2.GetLazyInstance is { } updater
        && (updater.HasWaitGross || !NimboBusMgr.getInstance.IsAllDone());

    /// <summary>Remembers the last things that happened, for the report of a failure.</summary>
    void Note(string what)
    {
        _notes.Enqueue($"{Frame} at {Time.Now:0.0}: {what}");
        if (_notes.Count > 40) _notes.Dequeue();
    }

    static string NameAt(Vector2 point)
    {
        List<PointerHit> hits = [];
        EventSystem.FindAll(point, hits);
        return hits.Count == 0 ? "nothing" : hits[0].Object!.Name;
    }
}
