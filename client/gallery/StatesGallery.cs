using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Engine.UI;
using Veltra.Framework;

namespace KZ;

/// <summary>The panel of the scene "gallery/states": a button for each request to the state machine, and labels for the result.</summary>
public sealed class StatesGallery : ScriptComponent
{
    const string Nothing = "none";

    /// <summary>Chooses the state that the buttons ask for: Main when on, else Login.</summary>
    public Toggle toMain = null!;

    public Label current = null!, ticked = null!, canvas = null!, scenes = null!;

    readonly List<string> _loaded = [];

    static GameStateMgr Machine => GameStateMgr.instance!;

    GameStateId Chosen => toMain.Value ? GameStateId.Main : GameStateId.Login;

    [Message] void Go() => Machine.SetNextState(Chosen, false);
    [Message] void Force() => Machine.SetNextState(Chosen, true);
    [Message] void Load() => Machine.SetNextStateWithLoading(Chosen);
    [Message] void BeginWith() => Machine.SetDefaultState(Chosen, true);
    [Message] void Swap() => Machine.ForceSwapState(Chosen);

    // The states load their canvas and screens from bundles, so files, assets and tables are set up first, as the launcher does.
    protected override void StartStep() => VeltraFramework.Start(() =>
    {
        KZAssetManager.getInstance.Init();
        Object.Add<StaticDataManager>();
        ResourcesLoad.LoadAssetAllObject("lake");       // for the built-in scene KZLogin
        SceneManager.SceneLoaded += ShowScene;
        Load();
    });

    protected override void DestroyStep() => SceneManager.SceneLoaded -= ShowScene;

    protected override void LateStep()
    {
        var state = Machine.TickedState;
        current.Text = Machine.GetCurrentStateID().ToString();
        ticked.Text = state?.StateId.ToString() ?? Nothing;
        canvas.Text = state is not null && state.m_pCanvas ? state.m_pCanvas.Name : Nothing;
    }

    void ShowScene(Scene scene, SceneMode mode)
    {
        _loaded.Add(scene.Name);
        scenes.Text = string.Join("  ›  ", _loaded.TakeLast(4));
    }
}
