/*
 * Each test opens a gallery or an empty game at a chosen size and checks how the picture is
 * fitted. Wide screens get an inset on the side of the notch, and screens narrower than 16:9 get
 * bars above and below. Insets reads the layout as numbers, while Edges reads real pixels and so
 * needs an off-screen display. The gallery's Turn button swaps the notch to the other side. The
 * last tests cover render levels and device settings.
 */
using System;
using Engine;
using Engine.UI;
using KZ;
using SDL;
using UDA;
using Xunit;

namespace Tests.client.core;

/// <summary>The gallery of shapes on screens of all kinds, and the render levels.</summary>
public sealed class ScreenShapeTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// The proportions decide. 2159 x 1080 is just under 2:1 and has no notch, while 2160 x 1080
    /// has an inset of 2160 * 0.028 = 60.48. At 2520 x 1080, about 2.33:1, there is none again.
    /// 1800 x 1080 counts as a pad although it matches the height like the wide screens.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1, 0, 0)]
    [InlineData(1920, 1080, 1, 0, 0)]
    [InlineData(1334, 750, 1, 0, 0)]
    [InlineData(2159, 1080, 1, 0, 0)]
    [InlineData(2160, 1080, 1, 60.48, 0)]
    [InlineData(2436, 1125, 1, 68.21, 0)]
    [InlineData(2400, 1080, 1, 67.2, 0)]
    [InlineData(2520, 1080, 1, 0, 0)]
    [InlineData(2048, 1536, 0, 0, 125.06)]
    [InlineData(1920, 1200, 0, 0, 41.69)]
    [InlineData(1800, 1080, 1, 0, 25.01)]
    [InlineData(1080, 1920, 1, 0, 810.59)]
    public void The_size_decides_on_match_and_insets(int width, int height, float match, float notch, float pad)
    {
        using var game = Open(width, height);
        Assert.Equal((notch > 0, pad > 0), (KZScreenAdapter.isiPhoneX, KZScreenAdapter.isPad));
        Assert.Equal(match, SceneObject.Find("Canvas")!.Get<CanvasScale>()!.WidthOrHeight);
        Assert.Equal((notch, 0, pad, pad), Insets("Panel"));
        // The background's opposite offset cancels the inset of the panel, so it still reaches the
        // edge of the screen.
        Assert.Equal((-notch, 0, 0, 0), Insets("Background"));
        // On a pad the camera keeps the proportions 1334:750, about 1.7787. For 2048 x 1536 that
        // is 1151.4 pixels of height, centred between the bars.
        Assert.Equal(pad > 0 ? width / 1.7786666f : height, Camera.Main!.Viewport.height * height, 0.01f);
        Assert.Equal(0.5f, Camera.Main.Viewport.Center.y, 0.0001f);

        // Turning moves the notch from left to right and leaves the pad's insets as they are.
        new Finger(game).Tap("Turn");
        game.Step();
        Assert.Equal((0, notch, pad, pad), Insets("Panel"));
        Assert.Equal((0, -notch, 0, 0), Insets("Background"));
    }

    /// <summary>What is seen at each edge: the notch, the bar of a pad, or the background of the panel (".").</summary>
    [Theory]
    [InlineData(1280, 720, "left: . right: . top: . bottom: .", "left: . right: . top: . bottom: .")]
    [InlineData(2048, 1536, "left: . right: . top: bar bottom: bar", "left: . right: . top: bar bottom: bar")]
    [InlineData(2436, 1125, "left: notch right: . top: . bottom: .", "left: . right: notch top: . bottom: .")]
    public void The_picture_is_filled_to_its_edges(int width, int height, string first, string turned)
    {
        using var game = Open(width, height, Display.OffScreen);
        Assert.Equal(first, Edges());
        new Finger(game).Tap("Turn");
        game.Step();
        Assert.Equal(turned, Edges());
        Assert.DoesNotContain(game.Log, line => line.Kind != LogKind.Log);

        string Edges()
        {
            var pixels = Screen.Capture();
            // On a screen higher than 16:9, just above and below the part with these proportions.
            var band = Math.Max((height - width * 9 / 16) / 2 - 4, 1);
            string left = At(1, height / 2);
            string right = At(width - 2, height / 2);
            string top = At(width / 2, height - 1 - band);
            string bottom = At(width / 2, band);
            return $"left: {left} right: {right} top: {top} bottom: {bottom}";

            // The order counts, as the first matching pattern wins. An unexpected colour is
            // returned as it is, so that the failed comparison shows it. Row 0 is the bottom of
            // the picture.
            string At(int x, int y) => pixels[y * width + x] switch
            {
                { b: 0 } => "notch",
                { r: 5, g: 7, b: 26 } => "bar",
                { b: > 70 } => ".",
                var other => $"{other}",
            };
        }
    }

    [Fact]
    public unsafe void A_pad_keeps_its_shape_in_a_window_that_is_widened()
    {
        using var game = Open(900, 700, Display.OffScreen);
        int count;
        var windows = SDL3.SDL_GetWindows(&count);
        SDL3.SDL_SetWindowSize(windows[0], 1600, 700);
        // SDL hands over the array of windows to the caller, who has to free it. The windows
        // themselves are not affected.
        SDL3.SDL_free(windows);
        game.Step();
        Assert.Equal((900, 700), (Screen.Width, Screen.Height));
    }

    [Fact]
    public void Only_full_panels_of_the_canvas_itself_are_adapted_and_only_while_that_is_switched_on()
    {
        using var game = Open(2436, 1125);
        var canvas = SceneObject.Find("Canvas")!;
        // The four calls differ in one thing each: a panel over half the width, a parent other
        // than the canvas, a full panel, and the same full panel after RestoreInit. Only the third
        // is adapted.
        Assert.Equal(0, Opened(canvas, new(0.5f, 1)));
        Assert.Equal(0, Opened(SceneObject.Find("Panel")!, Vector2.One));
        Assert.Equal(68.21f, Opened(canvas, Vector2.One));
        KZScreenAdapter.RestoreInit();
        Assert.Equal(0, Opened(canvas, Vector2.One));

        // The canvas's list still holds the closed panels.
        new Finger(game).Tap("Turn");
        game.Step();
        // The turn has to get past the destroyed panels and still adapt the living one.
        Assert.Equal(68.21f, Insets("Panel").Right);

        // The view is registered by hand and measured, then destroyed at once, so that the next
        // search for "View" cannot find an earlier one.
        float Opened(SceneObject parent, Vector2 anchorMax)
        {
            var view = EngineUtils.AddChild(parent, null);
            view.Name = "View";
            var rect = view.Add<Image>().RectTransform;
            rect.AnchorMin = Vector2.Zero;
            rect.AnchorMax = anchorMax;
            rect.SizeDelta = Vector2.Zero;
            canvas.Get<KZIPhoneXScaler>()!.OnSetIphoneX(view);
            var left = Insets("View").Left;
            SceneObject.DestroyNow(view);
            return left;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_pad_is_letterboxed_without_a_camera_for_its_bars_and_without_the_bars(bool bars)
    {
        using var game = Open(2048, 1536);
        // The bar canvas, its camera and its prefab are all taken away, so that the bars can come
        // only from the default bundle. Without that bundle their creation fails with an error,
        // but the viewport is still narrowed.
        SceneObject.DestroyNow(KZScreenAdapter.PadCanvasObject);
        SceneObject.DestroyNow(SceneObject.Find("UICamera"));
        KZScreenAdapter.Instance!.padCanvasPrefab = null;
        Camera.Main!.Viewport = new(0, 0, 1, 1);
        if (!bars) KZGameBooterV2.UnloadDefaultBundle();

        // The second call must neither shrink the viewport again nor add a second set of bars. The
        // height is 1151.4 / 1536 = 0.7496.
        KZScreenAdapter.AdjustCameraViewport();
        KZScreenAdapter.AdjustCameraViewport();
        Assert.Equal(0.7496f, Camera.Main.Viewport.height, 0.0001f);
        Assert.Equal(bars ? 1 : 0, SceneObject.FindAll<PadMask>().Length);
        Assert.Equal(!bars, game.Log.Contains((LogKind.Error, "UIPadCanvas Create Failure!!!")));
    }

    /// <param name="values">Settings, applied in this order; -1 raises the level to HIGH as the developers' panel does.</param>
    [Theory]
    [InlineData(new[] { 14 }, "HIGH 1 1, Four bones, 1000 x 500")]
    [InlineData(new[] { 13 }, "MEDIUM 0 0, Two bones, 900 x 450")]
    [InlineData(new[] { 12, 12 }, "LOW 0 0, Two bones, 800 x 400")]
    [InlineData(new[] { 12, -1 }, "HIGH 0 0, Four bones, 1000 x 500")]
    [InlineData(new[] { 0, 11 }, "3 0 1, Two bones, 800 x 400")]
    public void A_render_level_sets_options_bones_and_resolution(int[] values, string expected)
    {
        using var game = new TestGame(o => o with { Width = 1000, Height = 500 });
        var config = UDeviceConfig.GetDefaultConfig();
        foreach (var value in values)
        {
            if (value >= 0) UDeviceBridge.ParseAndApplyUDASetting(value);
            else config.renderLevel = RenderLevel.HIGH;
            KZDeviceBaseAdaptor.getInstance.ReApplyConfig();
        }
        var (width, height) = Screen.Resolution;
        string options = $"{UDeviceBridge.CurRenderLevel} {config.pbrOption:D} {config.postEffectOption:D}";
        Assert.Equal(expected, $"{options}, {Quality.SkinWeights} bones, {width} x {height}");
    }

    [Fact]
    public void An_asset_of_device_settings_changes_nothing_and_a_wrong_one_is_refused()
    {
        using var game = new TestGame();
        var asset = DataAsset.Create<UDeviceConfigAsset>();
        asset.androidConfigs = [new() { renderLevel = RenderLevel.LOW }];
        // The asset asks for LOW, but the result stays MEDIUM and one error is logged. An object
        // that is no such asset is refused with an exception.
        Assert.Equal(RenderLevel.MEDIUM, UDeviceBridge.LoadCurrentConfigFromAsset(asset).renderLevel);
        Assert.Contains("udevice config is null", Assert.Single(game.Log, line => line.Kind == LogKind.Error).Text);
        Assert.Throws<ArgumentException>(() => UDeviceBridge.LoadCurrentConfigFromAsset(new SceneObject()));
    }

    /// <summary>
    /// Nothing is displayed unless a test asks for it, since only the tests of pixels and of the
    /// window need that. The scene gets two frames to settle its layout.
    /// </summary>
    TestGame Open(int width, int height, Display display = Display.None)
    {
        var game = new TestGame(o => o with
        {
            Package = sample.File, Scene = "gallery/shapes", Width = width, Height = height, Display = display,
        });
        game.Step(2);
        return game;
    }

    static (float Left, float Right, float Top, float Bottom) Insets(string element)
    {
        var rect = SceneObject.Find(element)!.Get<RectTransform>()!;
        var (min, max) = (rect.OffsetMin, rect.OffsetMax);
        // The offsets of the right and top edges are negative when they point inwards. They are
        // negated so that a positive inset means inwards on each side.
        return (MathF.Round(min.x, 2), MathF.Round(-max.x, 2), MathF.Round(-max.y, 2), MathF.Round(min.y, 2));
    }
}
