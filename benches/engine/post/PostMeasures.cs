/*
 * Compares a stack of post effects over a 1280 x 720 picture with a plain blit of it. The
 * constructor puts layer and volume on one camera and fills the profile. Bloom and depth of field
 * start inactive, so OnePass goes without them until Blurs turns them on.
 */
using Engine;

namespace Bench.engine.post;

public sealed class PostMeasures : MeasuredGame
{
    readonly RenderTexture _source = new(1280, 720), _target = new(1280, 720);
    readonly Camera _camera = new SceneObject("Camera").Add<Camera>();
    readonly PostProfile _profile = DataAsset.Create<PostProfile>();
    /// <summary>
    /// Held by its interface, through which the measures call Prepare and Draw themselves, without
    /// a camera's render.
    /// </summary>
    readonly IPostProcess _layer;

    public PostMeasures() : base(Display.OffScreen)
    {
        _layer = _camera.Object.Add<PostLayer>();
        var volume = _camera.Object.Add<PostVolume>();
        volume.Global = true;
        volume.SharedProfile = _profile;
        Add(new ChromaticAberration { intensity = On(0.5f) });
        Add(new Vignette { intensity = On(0.5f) });
        Add(new ColorGrading { tonemapper = On(Tonemapper.Neutral), saturation = On(20f), gamma = On(new Vector4(1.1f, 1.1f, 1.1f, 0)) });
        Add(new Bloom { intensity = On(1f), active = false });
        Add(new DepthOfField { focalLength = On(100f), active = false });
        // Fills the source, so that both measures read a picture with known content.
        Graphics.Blit(Texture2D.White, _source);
    }

    [Measure("grading, vignette and aberration, 1280 x 720", Peer = nameof(Copy), Target = 3, TargetBytes = 0)]
    public void OnePass()
    {
        _layer.Prepare(_camera);
        _layer.Draw(_camera, _source, _target);
        FinishDrawing();
    }

    public void Copy()
    {
        Graphics.Blit(_source, _target);
        FinishDrawing();
    }

    [Measure("bloom and depth of field as well", Peer = nameof(Copy), TargetBytes = 0)]
    public void Blurs()
    {
        // The constructor has added both settings, so neither lookup comes back null.
        _profile.Get<Bloom>()!.active = _profile.Get<DepthOfField>()!.active = true;
        OnePass();
    }

    void Add(PostSetting setting)
    {
        setting.enabled = On(true);
        _profile.Add(setting);
    }

    /// <summary>
    /// Sets overrides along with the value, so that no parameter given above is left without it.
    /// </summary>
    static PostParameter<T> On<T>(T value) where T : struct => new(value) { overrides = true };
}
