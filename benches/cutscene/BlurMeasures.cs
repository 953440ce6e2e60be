/*
 * Draws a scene with and without a blurred backdrop, and a skill whose blur is growing. The
 * constructor starts the framework and its managers, then loads backdrop, figures and camera, and
 * at last builds the skill and gives it its actors. Blurred and Sharp share Frame, which switches
 * the blur only when its state differs from the wanted one. Growing moves the skill itself by
 * sampling it before the step.
 */
using Engine;
using KZ;
using Reel;
using Veltra.Framework;

namespace Bench.cutscene;

/// <summary>The quay with four figures, two of which stay sharp while the rest is blurred.</summary>
public sealed class BlurMeasures : MeasuredGame
{
    /// <summary>Two moments of the skill between which no clip begins or ends.</summary>
    const float Earlier = 4.2f / 30, Later = 5.8f / 30;

    readonly Cutscene _skill;

    /// <summary>
    /// A static constructor runs before the base constructor, so the assembly is registered before
    /// MeasuredGame's constructor begins.
    /// </summary>
    static BlurMeasures() => Modules.Add(typeof(Logger).Assembly);

    public BlurMeasures() : base(_ => SampleFolder.Path, scene: "", Display.OffScreen)
    {
        VeltraFramework.Start();
        AppHelper.InitHelper(new SceneObject());
        KZAssetManager.getInstance.Init();
        new SceneObject("Tables").Add<StaticDataManager>();
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        foreach (var part in (string[])["Cast/Evening", "Cast/Jetty"])
            SceneObject.Copy((SceneObject)Resources.Load("Gallery/" + part, typeof(SceneObject))!).Add<ScreenBlurHelper>();
        ResourcesLoad.LoadInstantiate("BundleResources/ScenePrefab/BlurObject.prefab");
        string[] cast = ["Bram", "Wren", "Toad", "Toad"];
        var figures = new SceneObject[cast.Length];
        for (var i = 0; i < cast.Length; i++)
        {
            var figure = figures[i] = ResourcesLoad.LoadInstantiate($"BundleResources/Character/{cast[i]}.prefab")!;
            figure.Transform.Position = new(i * 1.3f - 2, 0, 0);
            // True for the figures 0 and 2, which are also the skill's self and target below.
            figure.Add<ScreenBlurHelper>().isOmitBlur = i % 2 == 0;
        }
        SceneObject.Copy((SceneObject)Resources.Load("Quay/Camera", typeof(SceneObject))!);
        KZCameraManager.InitCamera();

        var data = KZReelBuilder.BuildCsharpSkillReelData("Bram_Blow")!;
        _skill = ResourcesLoad.LoadInstantiate(data.reelPath)!.Get<Cutscene>()!;
        KZReelBuilder.BuildReel(_skill, data);
        _skill.SetGroupActorOfName("self", figures[0]);
        _skill.SetGroupActorOfName("target", figures[2]);
    }

    // No target for bytes: the two take turns, and switching the blur on allocates a little.
    [Measure("a frame with a blurred backdrop, 1280 x 720", Peer = nameof(Sharp), Target = 2.5)]
    public void Blurred() => Frame(true);

    public void Sharp() => Frame(false);

    [Measure("a frame of a skill while its blur grows", TargetBytes = 0)]
    public void Growing()
    {
        // The parity of the frame number picks the moment, 0.14 s or about 0.193 s, so consecutive
        // frames sample different times and the blur has to be worked out anew.
        _skill.Sample(Time.Frame % 2 == 0 ? Earlier : Later);
        Game.Step(1 / 30f);
        FinishDrawing();
    }

    static void Frame(bool isBlurred)
    {
        if (ScreenBlurContainer.isBlurred != isBlurred) SetBlur(isBlurred);
        Game.Step(1 / 30f);
        FinishDrawing();
    }

    static void SetBlur(bool isBlurred)
    {
        ScreenBlurContainer.DoSetBlur(isBlurred);
        ScreenBlurContainer.SyncBackCamera();
        // Read only after the blur is set and the back camera synchronised, as it must not be null
        // here. The three values are written at each switch, off as well as on.
        var blur = ScreenBlurContainer.getSyncBlur!;
        blur.DownSampleNum = 1;
        blur.BlurSpreadSize = 0.75f;
        blur.BlurIterations = 2;
    }
}
