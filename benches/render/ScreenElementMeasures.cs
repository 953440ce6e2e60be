/*
 * Measures a drawn frame in which blurs, screen effect controllers, a fire and a transition are
 * present together. Place puts each on an image of its own under one canvas, except for the
 * transition, which sits on the camera. Frame moves the blurred elements and gives the controllers
 * a new share before it steps the game.
 */
using Engine;
using Engine.UI;
using KZ;

namespace Bench.render;

/// <summary>Frames with one moving element for each blur, one image for each controller, a fire and a transition.</summary>
public sealed class ScreenElementMeasures : MeasuredGame
{
    readonly RectTransform[] _blurred;
    readonly ScreenDissolveEffectController _dissolve;
    readonly GhostShipTideController _tide;
    readonly ScreenDistortionEffectController _distortion;
    readonly Canvas _canvas;

    static ScreenElementMeasures() => Modules.Add(typeof(BlurBase).Assembly);

    public ScreenElementMeasures() : base(Display.OffScreen)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        _canvas = new SceneObject("Canvas").Add<Canvas>();
        _blurred = [Blurred<RotateBlur>(), Blurred<MoveBlur>(), Blurred<FontBlur>()];
        _dissolve = Place<ScreenDissolveEffectController>();
        _tide = Place<GhostShipTideController>();
        _distortion = Place<ScreenDistortionEffectController>();
        var fire = Place<BurnEffect>();
        fire.shader = Shader.Find("Engine/UI");
        fire.materialList.Add(fire.Get<Image>()!.Material);
        fire.start_spot = fire.end_spot = fire.Get<Image>();
        fire.burn = true;
        // In steps of 1/30, 1e6 is 30 million frames away, so neither this delay nor the
        // transition's duration ends during the measure.
        fire.delay = 1e6f;
        var transition = camera.Object.Add<SceneTransition>();
        transition.sceneTransMat = new(Shader.Find("Engine/Copy"));
        transition.Duration = 1e6f;
        transition.StartTransition(null, null);
        // Comes last, since Frame uses all of the fields. What the first frames allocate stays out
        // of the measure, whose target is 0 bytes.
        for (var i = 0; i < 10; i++) Frame();
    }

    [Measure("a frame with each effect on screen elements and a transition", TargetBytes = 0)]
    public void Frame()
    {
        foreach (var element in _blurred)
        {
            // Even frames add 3 and odd ones take it back, so the element moves without drifting
            // away.
            element.LocalPosition += new Vector3(Time.Frame % 2 == 0 ? 3 : -3, 0, 0);
            element.LocalEulerAngles = new(0, 0, Time.Frame % 90);
        }
        // Frame 250 gives 50 / 100f = 0.5. The share climbs from 0 to 0.99 and starts over.
        var share = Time.Frame % 100 / 100f;
        _dissolve.SetTransition(share);
        _tide.SetHeight(share);
        _distortion.SetEffectTransparency(share);
        Game.Step(1f / 30);
        FinishDrawing();
    }

    RectTransform Blurred<T>() where T : BlurBase, new()
    {
        var blur = Place<T>();
        blur.shader = Shader.Find("Engine/UI");
        blur.mainCanvas = _canvas.Object;
        return blur.Get<RectTransform>()!;
    }

    T Place<T>() where T : Component, new()
    {
        var image = new SceneObject(typeof(T).Name).Add<Image>();
        image.Transform.SetParent(_canvas.Transform, false);
        image.Material = new(Shader.Find("Engine/UI"));
        // Shares the object with the image, so that callers can get the image from the component.
        return image.Object.Add<T>();
    }
}
