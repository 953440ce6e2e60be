/*
 * Runs the state manager with states that only record their calls, and compares the calls that
 * follow from a short script of steps. Do turns the script into requests and frames: most requests
 * wait for the next frame, and the last one made before it wins. The real transitions come from
 * GameStateMgr and the base classes, which call the overrides here, and these write to the shared
 * list _calls. The manager lives on an object of the running game, so its states tick when the
 * game steps.
 */
using System;
using System.Collections.Generic;
using Engine;
using KZ;
using Xunit;
using static KZ.GameStateId;

namespace Tests;

public sealed class GameStateTests : IDisposable
{
    /// <summary>A state that records its calls. It loads nothing and makes no canvas, so it is entered in its first tick.</summary>
    sealed class Recording(GameStateId id, List<string> calls) : GameState(id)
    {
        public override string defaultLevelName => "";
        /// <summary>
        /// Battle lies over the Level: the expected calls switch the Level off and on again around
        /// it, where other states are left and prepared anew.
        /// </summary>
        public override bool IsBattleState => StateId == Battle;

        public override void OnWillEnterState()
        {
            // Reset on each preparation and set on entering, so a state that is requested again by
            // force is also entered again.
            m_bIsLoadedScene = false;
            Tell("prepare");
        }

        public override void OnEnterState()
        {
            m_bIsLoadedScene = true;
            Tell("enter");
        }

        public override void OnWillExitState() => Tell("warn");
        public override void OnExitState() => Tell("exit");
        public override void OnSwitchStatus(bool on) => Tell(on ? "on" : "off");

        public override void Tick(float dt)
        {
            // Recorded before the base runs, because the base tick is what enters the state. That
            // is why "tick" stands before "enter" in the expected calls.
            Tell("tick");
            base.Tick(dt);
        }

        void Tell(string call) => calls.Add($"{StateId}.{call}");
    }

    sealed class RecordingLoading(List<string> calls) : GameStateLoading
    {
        public override void OnWillEnterState()
        {
            // Set before the base call, so that the base already finds it off.
            m_bIsLoadDefaultLevel = false;
            calls.Add("Loading.prepare");
            base.OnWillEnterState();
        }

        /// <summary>
        /// Recorded without calling the base, unlike the preparation above.
        /// </summary>
        public override void OnWillExitState() => calls.Add("Loading.warn");
        public override void OnExitState() => calls.Add("Loading.exit");
    }

    readonly TestGame _game = new();
    readonly List<string> _calls = [];
    /// <summary>
    /// Field initialisers run from top to bottom, and the object needs the running game, so this
    /// has to stay below _game.
    /// </summary>
    readonly GameStateMgr _states = new SceneObject().Add<GameStateMgr>();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The steps before, the steps that are tested, the calls that follow from these, and the state's id that is reported then. A number
    /// lets that many frames pass. A name requests that state: by force (!), through the loading state (~), at once as the first one (=),
    /// or by a swap (^).
    /// </summary>
    [Theory]
    [InlineData("", "3", "", None)]
    [InlineData("", "Login 3", "Login.prepare Login.tick Login.enter Login.tick", Login)]
    [InlineData("", "=Login", "Login.prepare", Login)]
    [InlineData("Login 2", "Level Main 1", "Login.warn Main.prepare Login.exit", Main)]
    [InlineData("Level 2", "Level 1", "Level.tick", Level)]
    [InlineData("Level 2", "!Level 2", "Level.warn Level.exit Level.prepare Level.tick Level.enter", Level)]
    [InlineData("Login 2", "^Main 1", "Login.exit Main.tick Main.enter", Login)]

    [InlineData("Level 2", "Battle 2", "Level.off Battle.prepare Battle.enter Battle.tick", Battle)]
    [InlineData("Level 2 Battle 1", "Level 2", "Battle.warn Battle.exit Level.on Level.tick", Level)]
    [InlineData("Level 2 Battle 1", "Login 1", "Battle.warn Level.warn Login.prepare Battle.exit Level.exit", Login)]
    [InlineData("Level 2 Battle 1", "!Battle 2", "Battle.tick", Battle)]

    [InlineData("Login 2", "~Level 4", "Login.warn Loading.prepare Login.exit Level.prepare Level.tick Level.enter", Loading)]
    [InlineData("~Level 11", "3", "Level.tick Level.tick Loading.exit Level.tick", Loading)]
    [InlineData("~Level 20", "Login 1", "Level.warn Login.prepare Level.exit", Login)]
    [InlineData("~Level 20", "~Login 2", "Level.warn Loading.prepare Level.exit Login.prepare", Loading)]
    [InlineData("~Level 20", "Level 1", "Level.warn Level.exit Level.prepare", Level)]
    [InlineData("~Level 20 Battle 1", "Level 1", "Battle.warn Battle.exit Level.on", Level)]
    [InlineData("~Battle 20", "Battle 2", "Battle.tick", Loading)]

    [InlineData("~Level 3", "Login 1", "Loading.warn Login.prepare Loading.exit", Login)]
    [InlineData("Level 2 ~Level 1", "Login 1", "Loading.warn Login.prepare Loading.exit", Login)]
    [InlineData("~Level 4", "Login 1", "Loading.warn Level.warn Login.prepare Loading.exit Level.exit", Login)]
    [InlineData("~Level 4", "Level 1", "Loading.warn Level.warn Loading.exit Level.exit Level.prepare", Level)]
    [InlineData("~Level 4", "~Main 2", "Loading.warn Level.warn Loading.exit Level.exit Loading.prepare Main.prepare", Loading)]

    [InlineData("Login 2", "None !None ~None =None 1", "Login.tick", Login)]
    [InlineData("Login 2", "Total 2", "Login.tick Login.tick", Login, 1)]
    [InlineData("Login 2", "Main !Total ~Total =Total ^Total ~Loading 1", "Login.warn Main.prepare Login.exit", Main, 5)]
    [InlineData("", "Loading 20", "Loading.prepare", Loading)]
    public void Transitions(string before, string steps, string expected, GameStateId reported, int errors = 0)
    {
        // Total gets no state, so requests for it log an error and change nothing. In the row with
        // five errors, the earlier request for Main still goes through.
        foreach (var id in new[] { Login, Main, Level, Battle }) _states.Register(new Recording(id, _calls));
        _states.Register(new RecordingLoading(_calls));
        Do(before);
        // Drops the calls of the steps before, so only those of the tested steps are compared.
        _calls.Clear();
        Do(steps);
        Assert.Equal(expected, string.Join(' ', _calls));
        // The reported id can lag behind the calls: after "~Level 11" the Level ticks already, but
        // Loading is reported.
        Assert.Equal((reported, errors), (_states.GetCurrentStateID(), _game.Log.Count));
    }

    [Fact]
    public void A_state_ticks_the_delayed_events_except_the_main_menu()
    {
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_START, _ => _calls.Add("event"));
        KZSysEventMgr.PushEventDelay(KZSysEventType.BATTLE_START, null, 1);
        _states.Register(new Recording(Level, _calls));
        // The event is due after one tick, yet three frames in Main don't fire it. It comes in the
        // Level's first tick, after the recorded call and before the state is entered.
        Do("Main 3 Level 2");
        Assert.Equal("Level.prepare Level.tick event Level.enter", string.Join(' ', _calls));
    }

    void Do(string steps)
    {
        // Empty entries are removed so that an empty script does nothing. Otherwise Enum.Parse
        // would throw on the empty text.
        foreach (var step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Frame counts pass through here as well, since Enum.Parse accepts numbers. The id it
            // gives for them isn't used.
            var id = Enum.Parse<GameStateId>(step.TrimStart("!~=^".ToCharArray()));
            switch (step[0])
            {
                case >= '0' and <= '9': _game.Step(int.Parse(step)); break;
                case '!': _states.SetNextState(id, true); break;
                case '=': _states.SetDefaultState(id, true); break;
                case '^': _states.ForceSwapState(id); break;
                // Takes names without a sign and those with ~, which differ only in whether the
                // loading state comes between.
                default: GameStateMgr.GoGameState(id, withLoading: step[0] == '~'); break;
            }
        }
    }
}
