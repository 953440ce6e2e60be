using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Player;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests.client.battle;

/// <summary>
/// One battle of the soak, made and played at random. Frames have changing lengths, and after each one it is tested that the battle gets on
/// and that everybody stands where they should.
/// </summary>
sealed class SoakBattle : IFrameStepper
{
    /// <summary>The game time in which a new turn must begin, or a hero wait for the player.</summary>
    const float Patience = 20;

    /// <summary>The battle is called off after this many rounds, or turns, because extra actions can keep a round from ending.</summary>
    const int MostRounds = 60, MostTurns = 400;

    /// <summary>The battle is also called off after this many frames. If it has lasted twice as many, the test fails.</summary>
    const int MostFrames = 40_000;

    static readonly float[] s_frames = [1f / 60, 1f / 30, 1f / 15, 1f / 10];

    readonly TestGame _game;
    readonly Random _chance;
    readonly int _coins;
    readonly List<SceneObject> _heroes = [];

    /// <summary>The pictures of the details panel.</summary>
    readonly HashSet<Texture> _textures = [];

    /// <summary>What breaks the battle off, and the frame in which it does.</summary>
    readonly Action? _interruption;
    readonly int _interrupted;

    int _frames, _turns, _readLines;
    float _frame = TestGame.Frame, _giveUp;
    (int Round, int Turn) _turn;
    bool _isPlaceTested, _isPanelOpen;

    public SoakBattle(TestGame game, int seed, Action enterArena)
    {
        _game = game;
        _chance = new(seed);
        _interrupted = _chance.Next(20, 4000);
        _interruption = _chance.Next(10) switch
        {
            0 => enterArena,
            1 => LuaScriptMgr.Instance.ReStart,
            2 or 3 => Battle.ForceExitGame,
            _ => null,
        };
        Battle.sharedRandom = new((uint)seed);
        _coins = _chance.Next(2) * 1000;
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    static IEnumerable<KZCharacterBase> Everybody => Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values);

    /// <param name="attach">Makes a hero of a row and puts it on a slot.</param>
    public void Play(Func<int, int, SceneObject> attach)
    {
        // A revival also brings those who weren't attached.
        KZDataModelMgr.getInstance.CharacterModel.matesList.Clear();
        new SoakTables(_chance).Load(StaticDataManager.Instance!);
        for (int slot = 0, most = _chance.Next(1, 5); slot < most;)
        {
            int id = SoakTables.FirstCharacter + _chance.Next(SoakTables.Characters);
            int bulk = SDCharacter.GetElement(id)!.Shape;
            if (slot + bulk > 4) break;
            _heroes.Add(attach(id, slot));
            slot += bulk;
        }
        _giveUp = Time.Now + Patience;
        KZGameBattleBooter.StartBattle(SoakTables.Battle, SceneObject.Find("Focus"), null, null, null);
        KZLocalData.bagCurrency.lCoin = _coins;
        AssertNoErrors();

        var player = new BattlePlayer(this);
        while (KZBattleStatus.isInBattle) player.PlayWildly(_chance);
        foreach (var hero in _heroes)
            if (hero) SceneObject.Destroy(hero);
        _game.Step(60);
        AssertNoErrors();
        Assert.DoesNotContain(_textures, static texture => texture);
    }

    public void Step()
    {
        if (_chance.Next(40) == 0) _frame = s_frames[_chance.Next(s_frames.Length)];
        _game.Step(1, _frame);
        AssertNoErrors();
        if (!KZBattleStatus.isInBattle) return;
        if (++_frames == _interrupted) _interruption?.Invoke();
        Assert.True(_frames < 2 * MostFrames, "The battle doesn't end");
        if (KZBattleStatus.isInBattle) Look();
    }

    void AssertNoErrors()
    {
        for (; _readLines < _game.Log.Count; _readLines++)
        {
            var (kind, text) = _game.Log[_readLines];
            Assert.True(kind is not (LogKind.Error or LogKind.Exception), text);
        }
    }

    void Look()
    {
        if (KZBattleStatus.isOpenedCharacterInfo && !_isPanelOpen) NoteTexture();
        _isPanelOpen = KZBattleStatus.isOpenedCharacterInfo;

        var turn = (KZBattleStatus.curRound, Battle.curRound?.roundActionIndex ?? 0);
        bool isNew = turn != _turn;
        _turn = turn;
        if (isNew || IsPlayerAsked) _giveUp = Time.Now + Patience;
        Assert.True(Time.Now < _giveUp, $"The battle hangs in round {turn.curRound}, in the state {Battle.curRound?.curRoundState}");
        if (isNew)
        {
            _turns++;
            _isPlaceTested = false;
        }
        if (!_isPlaceTested && Battle.curRound is { IsTakingCommand: true })
        {
            _isPlaceTested = true;
            AssertPlaces();
        }
        if (KZBattleStatus.curRound > MostRounds || _turns > MostTurns || _frames > MostFrames) Battle.ForceExitGame();
    }

    void NoteTexture()
    {
        foreach (var details in SceneObject.FindAll<UIInternalBuffDetails>())
            if (details.picture.Texture) _textures.Add(details.picture.Texture);
    }

    /// <summary>
    /// Also enemies wait for the details panel, and the end of a battle for the drops, the choice after a defeat or the news that a revival
    /// costs too much.
    /// </summary>
    static bool IsPlayerAsked =>
        BattlePlayer.Actor || KZBattleStatus.isOpenedCharacterInfo || SceneObject.Find("Take") || SceneObject.Find("GiveUp") ||
        SceneObject.FindAll<UIAlert>().Length > 0;

    /// <summary>No two share a slot, and each is seen on its own.</summary>
    static void AssertPlaces()
    {
        HashSet<(bool, int)> taken = [];
        foreach (var one in Everybody)
        {
            int slot = (int)one.runData.battleStandPos;
            if (slot < 0) continue;
            string who = $"{one.Name} of {one.runData.iBulk} on slot {slot}";
            for (int i = 0; i < one.runData.iBulk; i++) Assert.True(taken.Add((one.isLeftSide, slot + i)) && slot + i < 4, $"{who}: taken");
            var place = Battle.GetBattleStandPosition(one.runData.battleStandPos, one.isLeftSide, one.runData.iBulk);
            Assert.True(Math.Abs(place.x - one.Transform.Position.x) < 0.01f,
                $"{who} stands at {one.Transform.Position.x}, not at {place.x}");
        }
    }
}
