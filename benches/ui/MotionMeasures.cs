/*
 * Runs one frame of a screen on which many widgets move while rich labels rest. WriteContent
 * supplies the tables, prefabs and pictures they load. The constructor creates the canvas first,
 * because AddSprites, AddLoop and Add put their parts under it, and then adds the widgets. It ends
 * with 120 steps, two seconds of game time, so that the work of first uses falls outside the
 * measure. Step is both this warm-up and the measured method.
 */
using System.Linq;
using EmojiUI;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework;

namespace Bench.ui;

/// <summary>Everything that moves by itself on a screen, and labels that rest. All sprites have been shown once.</summary>
public sealed class MotionMeasures : MeasuredClient
{
    const float Frame = 1 / 60f;

    readonly Canvas _canvas;

    public MotionMeasures() : base(WriteContent)
    {
        AppHelper.InitHelper(new SceneObject());
        _canvas = new SceneObject("UICanvas").Add<Canvas>();
        for (var i = 0; i < 40; i++) UIAnimFrameComponent.CreateAnimFrame("Flicker")!.Transform.SetParent(_canvas.Transform, false);
        AddSprites<SpriteAnim>().Object.SetActive(true);
        // Comes back switched off, so that imageObject can be set before the component is first
        // active.
        var delayed = AddSprites<SequenceFrameAnim>();
        delayed.imageObject = Add<Image>().Object;
        delayed.Object.SetActive(true);
        Add<Image>().Object.Add<ConfigSpriteAnim>().PlayByCfg(1);
        AddLoop();
        var chart = Add<Image>();
        chart.Material = new(Shader.Find("Engine/UI"));
        // Off while DrawPentagon is added, so that the component has its image by the time it
        // becomes active.
        chart.Object.SetActive(false);
        chart.Object.Add<DrawPentagon>().image = chart;
        chart.Object.SetActive(true);
        Add<Image>().Object.Add<UIKeepInScreen>();
        Add<CustomText>().Text = "a <quad name=cry1 size=20/> and <a msg=boat>a boat</a>";
        Add<EmojiText.EmojiText>().Text = "a <t=1,lantern> and <t=4,boat=boat>";
        // The atlas name matches the AssetName in Lanterns.asset, and the InlineText below uses
        // the tag lantern from it, so the manager is initialized before that text is set.
        var pictures = _canvas.Object.Add<InlineManager>();
        pictures.PreparedAtlas = ["Lanterns"];
        pictures.Initialize();
        Add<InlineText>().Text = "a [0#lantern]";
        for (var i = 0; i < 120; i++) Step();
    }

    [Measure("widgets: a frame of 40 frame animations, sprites, a looping panel, a chart, a kept panel and resting rich labels",
        TargetBytes = 0)]
    public void Step() => Game.Step(Frame);

    void AddLoop()
    {
        var panel = Add<Image>().Object;
        panel.SetActive(false);
        var animation = panel.Add<UITweenAnimation>();
        animation.HaveLoopAnim = true;
        // The inner braces set members of the MoveAnim and FadeAnim that the new LoopAnim already
        // holds; they do not create them.
        animation.LoopAnim = new() { MoveAnim = { Enabled = true, Position = new(0, 20, 0) }, FadeAnim = { Enabled = true } };
        panel.Add<UITweenAnimationGroup>();
        panel.SetActive(true);
    }

    /// <summary>Still switched off.</summary>
    T AddSprites<T>() where T : SpriteSequence, new()
    {
        var o = Add<Image>().Object;
        o.SetActive(false);
        var sprites = o.Add<T>();
        // Loads cry1 to cry3, which WriteContent puts under Resources/icons; the two ranges must
        // agree.
        sprites.AllSprites = [.. Enumerable.Range(1, 3).Select(number => Resources.Load<Sprite>($"icons/cry{number}"))];
        return sprites;
    }

    T Add<T>() where T : Graphic, new()
    {
        var part = new SceneObject().Add<T>();
        part.Transform.SetParent(_canvas.Transform, false);
        return part;
    }

    static string WriteContent(string source)
    {
        var picture = new Texture2D(2, 2).EncodePng();
        // Takes text only; the encoded pictures are bytes and go to WholeFile.Write directly.
        void Write(string file, string text) => WholeFile.Write($"{source}/{file}", text);

        Write("tables/bundle.txt", "tables");
        // The constructor asks for this entry by its key, Flicker. With FrameFormat, the numbers 1
        // to 3 give Flame1, Flame2 and Flame3, the pictures that the loop at the end writes.
        Write("tables/SDUIFrame.txt", """
            {
              "Flicker": {
                "ID": "Flicker", "FrameFormat": "Flame{0}", "FrameStart": 1, "FrameStop": 3, "Duration": 100, "Scale": "1,1,1"
              }
            }
            """);
        Write("templates/bundle.txt", "ui");
        Write("templates/BundleResources/UI/UIFrameBase.prefab", "<Object><Image/><UIAnimFrameComponent/></Object>");
        Write("templates/BundleResources/UI/Prefabs/Chat/Cell/Image.prefab", "<Object><Image/></Object>");
        Write("templates/BundleResources/UI/Prefabs/Chat/Cell/HyperlinkImage.prefab", "<Object><DummyImage/><Button/></Object>");
        // The four uv corners span the whole of cry1.png, so the tag lantern stands for the full
        // picture.
        Write("templates/Resources/Lanterns.asset", """
            <SpriteAsset AssetName="Lanterns" texSource="Resources/icons/cry1.png">
              <listSpriteGroup>
                <i tag="lantern"><spritegroups><i><uv><i>0,1</i><i>1,1</i><i>1,0</i><i>0,0</i></uv></i></spritegroups></i>
              </listSpriteGroup>
            </SpriteAsset>
            """);
        Write("art/bundle.txt", "art");
        WholeFile.Write($"{source}/art/BundleResources/UI/ChatIcon/lantern.png", picture);
        for (var number = 1; number <= 3; number++)
        {
            WholeFile.Write($"{source}/art/Flame{number}.png", picture);
            WholeFile.Write($"{source}/art/Resources/icons/cry{number}.png", picture);
        }
        return source;
    }
}
