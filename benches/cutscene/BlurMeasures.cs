using Engine;
using KZ;
using Reel;
using Veltra.Framework;

namespace Bench.cutscene;

/// <summary>The quay with four figures, two of which stay sharp while the rest is blurred.</summary>
public sealed class BlurMeasures : MeasuredGame
{
    static BlurMeasures() => Modules.Add(typeof(Logger).Assembly);

    public BlurMeasures() : base(_ => SampleFolder.Path, scene: "", Display.OffScreen)
    {
        VeltraFramework.Start();
        AppHelper.InitHelper(new SceneObject());
        KZAssetManager.getInstance.Init();
        foreach (var part in (string[])["Cast/Evening", "Cast/Jetty"])
            SceneObject.Copy((SceneObject)Resources.Load("Gallery/" + part, typeof(SceneObject))!).Add<ScreenBlurHelper>();
        ResourcesLoad.LoadInstantiate("BundleResources/ScenePrefab/BlurObject.prefab");
        string[] cast = ["Bram", "Wren", "Toad", "Toad"];
        for (var i = 0; i < cast.Length; i++)
        {
            var figure = ResourcesLoad.LoadInstantiate($"BundleResources/Character/{cast[i]}.prefab")!;
            figure.Transform.Position = new(i * 1.3f - 2, 0, 0);
            figure.Add<ScreenBlurHelper>().isOmitBlur = i % 2 == 0;
        }
        SceneObject.Copy((SceneObject)Resources.Load("Quay/Camera", typeof(SceneObject))!);
        KZCameraManager.InitCamera();
    }

    [Measure("a frame with a blurred backdrop, 1280 x 720", Peer = nameof(Sharp), Target = 2.5, TargetBytes = 0)]
    public void Blurred() => Frame(true);

    public void Sharp() => Frame(false);

    [Measure("a frame while the blur grows", TargetBytes = 0)]
    public void Growing()
    {
        Frame(true);
        ScreenBlurContainer.getSyncBlur!.BlurSpreadSize = 0.5f + Time.Frame % 2 * 0.1f;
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
        var blur = ScreenBlurContainer.getSyncBlur!;
        blur.DownSampleNum = 1;
        blur.BlurSpreadSize = 0.75f;
        blur.BlurIterations = 2;
    }
}
