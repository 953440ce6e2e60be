/*
 * Measures drawn frames of eight figures in several variants that share one scene. The constructor
 * loads the cast twice, once with its own materials and once with a single lit one. Frame shows
 * just one of the two ranks, steps the game and finishes the drawing. Dissolving and the highlight
 * add their work to the rank with its own materials, so their cost comes on top of that of the
 * ordinary frame.
 */
using System.Linq;
using Engine;
using KZ;
using Veltra.Framework;

namespace Bench.render;

/// <summary>Eight figures at a battle's size: as they are, with the engine's plain material, dissolving, or beside a highlight.</summary>
public sealed class FigureMeasures : MeasuredGame
{
    static readonly string[] s_cast = ["Wren", "Isa", "Tolle", "Bram", "Toad", "Stalker", "Snapper", "SnufferLit"];

    readonly SceneObject _own, _plain, _highlight;
    readonly KZPrefabShaderFinderComponent[] _looks;

    /// <summary>
    /// A static constructor runs before the base constructor, so the module is added before the
    /// game is set up.
    /// </summary>
    static FigureMeasures() => Modules.Add(typeof(Logger).Assembly);

    public FigureMeasures() : base(_ => SampleFolder.Path, scene: "", Display.OffScreen)
    {
        VeltraFramework.Start();
        AppHelper.InitHelper(new SceneObject());
        KZAssetManager.getInstance.Init();
        var camera = new SceneObject().Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 3.2f;
        camera.ClearFlags = ClearFlags.Color;
        camera.Transform.LocalPosition = new(0, 1.4f, -10);
        _own = LineUp();
        _plain = LineUp();
        var lit = new Material(Shader.Find("Engine/Lit"));
        foreach (var renderer in _plain.GetAllBelow<Renderer>())
        {
            // The plain figures have neither shadows nor glows.
            renderer.Enabled = renderer is SkinnedRenderer;
            // One shared material takes the place of each old one, so a renderer keeps its number
            // of materials.
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(_ => lit)];
        }

        // Longer than the measure, so that each figure's dissolve is started only once.
        _looks = _own.GetAllBelow<KZPrefabShaderFinderComponent>();
        foreach (var look in _looks) look.fDissolvingDuration = 600;

        _highlight = ResourcesLoad.LoadInstantiate("BundleResources/Camera/KZStencilManager.prefab")!;
        _highlight.Get<KZStencilManager>()!.SetCamera(camera);
        // Only WithEmptyHighlight turns it on.
        _highlight.SetActive(false);
    }

    [Measure("a frame with eight figures", Peer = nameof(WithEngineLit), Target = 1.5, TargetBytes = 0)]
    public void WithOwnShader() => Frame(own: true);

    public void WithEngineLit() => Frame(own: false);

    [Measure("a frame with eight figures dissolving", TargetBytes = 0)]
    public void Dissolving()
    {
        foreach (var look in _looks) look.StartDissovling();
        Frame(own: true);
    }

    [Measure("a frame with figures and an empty highlight list", Peer = nameof(WithOwnShader), Target = 1.05, TargetBytes = 0)]
    public void WithEmptyHighlight()
    {
        _highlight.SetActive(true);
        Frame(own: true);
    }

    void Frame(bool own)
    {
        _own.SetActive(own);
        _plain.SetActive(!own);
        Game.Step(1 / 30f);
        // Belongs to the measured time, so that the drawing counts and not just the step.
        FinishDrawing();
    }

    static SceneObject LineUp()
    {
        var rank = new SceneObject();
        foreach (var (place, name) in s_cast.Index())
        {
            var figure = ResourcesLoad.LoadInstantiate($"BundleResources/Character/{name}.prefab")!.Transform;
            figure.SetParent(rank.Transform, false);
            // The places are 1.3 apart, from -4.8 to 7 x 1.3 - 4.8 = 4.3, which is roughly centred
            // before the camera.
            figure.LocalPosition = new(place * 1.3f - 4.8f, 0, 0);
            figure.LocalRotation = Quaternion.Euler(0, 90, 0);
        }
        return rank;
    }
}
