using System;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Packer;
using Player;
using Veltra.Framework.Lua;

namespace Bench.battle;

/// <summary>The sample game at its list of fights, which are chosen and fought with a finger.</summary>
sealed class MeasuredBattle : IFrameStepper, IDisposable
{
    /// <summary>The game time in which a control must be reached, or a battle must go on.</summary>
    const float Patience = 60;

    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;
    readonly Finger _finger;

    public MeasuredBattle(Display display = Display.None)
    {
        Modules.Add(typeof(Logger).Assembly);
        var package = Path.Combine(_folder, "sample.pkg");
        Pack.Run(new PackOptions(SampleFolder.Path, package));
        LuaLoader.Root = _folder;
        Log.Filter = LogKind.Error;
        Game.Start(new() { DataFolder = _folder, Package = package, Scene = "gallery/battle", Display = display });
        _finger = new(this);
        Player = new(this);
    }

    public BattlePlayer Player { get; }

    /// <summary>Called with each frame's length in milliseconds.</summary>
    public Action<double>? Watch { get; set; }

    public static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    public void Step()
    {
        var start = System.Diagnostics.Stopwatch.GetTimestamp();
        Game.Step(1 / 30f);
        Watch?.Invoke(System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    /// <summary>Chooses a fight and waits for the first turn of a hero.</summary>
    public KZCharacterBase Start(string encounter)
    {
        Tap(encounter);
        return AwaitTurn();
    }

    public KZCharacterBase AwaitTurn()
    {
        var end = Time.Now + Patience;
        var hero = Player.AwaitTurn(() => Time.Now > end);
        return hero ? hero : throw new InvalidOperationException("No hero gets a turn");
    }

    /// <summary>Fights until the battle is won, and goes back to the list.</summary>
    public void Win()
    {
        var end = Time.Now + 10 * Patience;
        if (!Player.Fight(() => Time.Now > end) || Battle.SelfRoundPlayers.Count == 0)
            throw new InvalidOperationException("The battle isn't won");
        Tap("Take");
    }

    public void Dispose()
    {
        Game.End();
        Directory.Delete(_folder, true);
    }

    void Tap(string control)
    {
        var end = Time.Now + Patience;
        if (!_finger.TapWhenReached(control, () => Time.Now > end)) throw new InvalidOperationException($"\"{control}\" can't be reached");
    }
}
