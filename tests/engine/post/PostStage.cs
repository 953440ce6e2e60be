using System;
using Engine;
using Tests.engine.graphics;
using Tests.engine.rendering;

namespace Tests.engine.post;

/// <summary>A camera with post processing whose settings come from one global volume.</summary>
sealed class PostStage : IDisposable
{
    readonly Stage _stage;

    public PostStage(int width, int height)
    {
        _stage = new(width, height);
        _stage.Camera.Object.Add<PostLayer>();
        Volume = _stage.Camera.Object.Add<PostVolume>();
        Volume.Global = true;
    }

    public TestGame Game => _stage.Game;
    public Camera Camera => _stage.Camera;
    public PostVolume Volume { get; }

    /// <summary>A parameter whose value overrides the default.</summary>
    public static PostParameter<T> On<T>(T value) where T : struct => new(value) { overrides = true };

    public static PostProfile Profile(params PostSetting[] settings)
    {
        var profile = DataAsset.Create<PostProfile>();
        foreach (var setting in settings)
        {
            setting.enabled = On(true);
            profile.Add(setting);
        }
        return profile;
    }

    /// <summary>Draws the next frame with these settings and no others.</summary>
    public Color32[] Frame(params PostSetting[] settings)
    {
        Volume.SharedProfile = Profile(settings);
        return _stage.Frame();
    }

    /// <summary>A board of black and white stripes, each four pixels wide, that fills the view.</summary>
    public static MeshRenderer Board(float x, float width, float z)
    {
        var board = Stage.Mesh(Color.White);
        var stripes = Pixels.Picture(2, Color.White, Color.Black);
        stripes.Wrap = TextureWrap.Repeat;
        board.SharedMaterial!.MainTexture = stripes;
        board.SharedMaterial.MainTextureScale = new(width / 8, 1);
        board.Transform.LocalPosition = new(x, 0, z);
        board.Transform.LocalScale = new(width, 1000, 1);
        return board;
    }

    /// <summary>The difference between the brightest and the darkest of these pixels.</summary>
    public static int Contrast(Color32[] picture, int from, int count)
    {
        var (least, most) = (255, 0);
        foreach (var pixel in picture.AsSpan(from, count)) (least, most) = (Math.Min(least, pixel.g), Math.Max(most, pixel.g));
        return most - least;
    }

    public void Dispose() => _stage.Dispose();
}
