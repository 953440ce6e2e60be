using System;
using System.IO;
using System.Linq;
using System.Reflection;
using Engine;
using KZ;
using Player;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests.client.battle;

/// <summary>
/// One battle of the sample game in a fresh run without a window, with its HUD, cutscenes and scripts, started as scripts do it. Its heroes
/// have the values of their rows, and neither talents nor equipment.
/// </summary>
public sealed class BattleRun : IFrameStepper, IDisposable
{
    /// <summary>The game time in which a battle must go on.</summary>
    const float Patience = 20;

    readonly TestGame _game;
    readonly float _frame;
    readonly BattleRecord _record = new();
    readonly BattlePlayer _player;

    public BattleRun(SamplePackage sample, BattleCase battle, float frame = TestGame.Frame)
    {
        _frame = frame;
        _game = new(options => options with { Package = sample.File, Scene = "" });
        _player = new(this);
        try { Start(battle); }
        catch
        {
            // The constructor failed, so the test can't dispose the run, and the next test needs the engine.
            _game.Dispose();
            throw;
        }
    }

    /// <summary>Called after each frame.</summary>
    public Action? Watch { get; set; }

    /// <summary>The errors and warnings that were logged.</summary>
    public string[] Complaints => _game.Complaints;

    public void Step()
    {
        _game.Step(1, _frame);
        _record.Look();
        Watch?.Invoke();
    }

    /// <summary>Plays the choices, and tells each turn and how the battle ended.</summary>
    /// <param name="before">Called before each choice.</param>
    public string[] Play(BattleCase battle, Action? before = null)
    {
        foreach (var step in battle.Steps)
        {
            if (step.Words is ["revive"])
            {
                Revive();
                continue;
            }
            var hero = _player.AwaitTurn(IsStuckOrOver());
            before?.Invoke();
            string text = $"{battle.Name}, line {step.Line}: \"{string.Join(' ', step.Words)}\"";
            Assert.True(hero, $"{text}: the battle is decided");
            var choice = Read(step.Words);
            if (choice.Action == BattleAction.Switch) _record.Note("switch:" + step.Words[1]);
            Assert.True(_player.Do(choice), $"{text}: {_record.NameOf(hero!)} can't do that. So far:\n{string.Join('\n', _record.Lines)}");
        }
        AwaitEnd();
        return [.. _record.Lines, Result];
    }

    public void Dispose() => _game.Dispose();

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    static string Result => !Battle.IsBattleOver ? "open" : Battle.SelfRoundPlayers.Count == 0 ? "lost" : "won";

    /// <summary>Waits for the next choice, or for the turn that decides the battle to end.</summary>
    void AwaitEnd()
    {
        var isOver = IsStuckOrOver();
        _player.AwaitTurn(isOver);
        while (isOver() && _record.IsInTurn) Step();
    }

    /// <summary>True when the battle is decided. One in which no turn begins for a while fails.</summary>
    Func<bool> IsStuckOrOver()
    {
        int turns = _record.Lines.Count;
        float end = Time.Now + Patience;
        return () =>
        {
            if (_record.Lines.Count > turns)
            {
                turns = _record.Lines.Count;
                end = Time.Now + Patience;
            }
            Assert.True(Time.Now < end, "The battle hangs");
            return Battle.IsBattleOver;
        };
    }

    /// <summary>Waits for the defeat and pays for another chance.</summary>
    void Revive()
    {
        AwaitEnd();
        KZLocalData.bagCurrency.lCoin = SDHelper.GetSDConfigValueInt("ReviveCurrency");
        float end = Time.Now + Patience;
        Assert.True(new Finger(this).TapWhenReached("Revive", () => Time.Now > end), "The battle isn't lost");
        while (Battle.IsBattleOver && Time.Now < end) Step();
    }

    BattleChoice Read(string[] words) => words switch
    {
        ["skill", var id, var target] => new(BattleAction.Skill, id, _record.Find(target)),
        ["switch", var target] => new(BattleAction.Switch, "", _record.Find(target)),
        ["item", var id, var target] => new(BattleAction.Item, id, _record.Find(target)),
        ["item", var id] => new(BattleAction.Item, id),
        _ => new(BattleAction.Pass),
    };

    void Start(BattleCase battle)
    {
        var launcher = new SceneObject("Launcher");
        SceneObject.KeepAcrossScenes(launcher);
        launcher.Add<KZLuaLauncher>();
        var tables = launcher.Add<StaticDataManager>();
        foreach (var (name, text) in battle.Tables) Replace(tables, name, text);
        ResourcesLoad.LoadScene("Arena");
        _game.Step(2, _frame);

        foreach (var item in battle.Steps.Where(step => step.Words[0] == "item").Select(step => step.Words[1]))
            LuaScriptMgr.Instance.luaState!.Eval($"require('skirmish.Bag').Add('{item}', 1)");
        KZGameBattleBooter.InitCamera();
        // The director's camera moves to its place in the late steps.
        _game.Step(2, _frame);
        int slot = 0;
        foreach (var hero in battle.Heroes) slot += Attach(hero, slot);
        KZGameBattleBooter.StartBattle(battle.BattleId, SceneObject.Find("Focus"), null, null, null);
    }

    /// <summary>Returns how many slots the hero fills.</summary>
    static int Attach(BattleCase.Hero hero, int slot)
    {
        ArenaGame.Attach(hero.Id, slot, hero.Hp, isMain: slot == 0);
        return KZCharacterRunData.BulkOf(SDCharacter.GetElement(hero.Id)!);
    }

    /// <summary>Gives a table other rows, for the scripts too, which read its asset. The sample doesn't have every table.</summary>
    static void Replace(StaticDataManager tables, string name, byte[] text)
    {
        tables.LoadText(name, text);
        if (!File.Exists(Path.Join(SamplePackage.Source, "tables", name + ".txt"))) return;
        var asset = (TextAsset)ResourcesLoad.LoadObject($"{StaticDataManager.Folder}{name}.txt")!;
        typeof(TextAsset).GetField("_bytes", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(asset, text);
    }
}
