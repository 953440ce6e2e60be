using System;

namespace Engine;

public sealed partial class PostLayer
{
    /// <summary>The height of the simulated film in millimetres; the blur is measured as a fraction of it.</summary>
    const float FilmHeight = 24;

    static readonly PropertyId s_focus = "_Focus", s_reach = "_Reach", s_back = "_Back", s_shutter = "_Shutter", s_samples = "_Samples";

    Material? _focusMaterial, _motionMaterial;

    /// <summary>The camera's view-projection matrix in its latest frame, and in the frame before that.</summary>
    Matrix4x4 _seen, _seenBefore;
    int _seenFrame = int.MinValue;
    bool _moves;

    void DrawFocus(RenderTexture source)
    {
        var material = MaterialOf(ref _focusMaterial, "Engine/PostFocus");
        var focus = _look.Focus;
        var distance = MathF.Max(focus.focusDistance.value, 0.01f);
        var length = focus.focalLength.value;
        // The blur radius of something infinitely far away, as a fraction of the picture's height.
        var far = length * length / (focus.aperture.value * MathF.Max(distance * 1000 - length, 1)) / FilmHeight / 2;
        var reach = 0.01f * (1 + Maths.Clamp(focus.kernelSize.value, 0, 3));
        material.SetVector(s_focus, new(distance, far / reach, 0, 0));
        material.SetVector(s_reach, new(reach * source.Height / source.Width, reach, reach * source.Height, 0));
        var sharp = Small(source, 4);
        var blurred = Small(source, 4);
        Graphics.Blit(source, sharp, material, 0);
        Graphics.Blit(sharp, blurred, material, 1);
        Graphics.Blit(blurred, sharp, material, 2);
        Graphics.Blit(sharp, source, material, 3);
        RenderTexture.ReleaseTemporary(sharp);
        RenderTexture.ReleaseTemporary(blurred);
    }

    void DrawMotion(RenderTexture source)
    {
        var material = MaterialOf(ref _motionMaterial, "Engine/PostMotion");
        material.SetMatrix(s_back, _seenBefore * _seen.Inverse);
        material.SetFloat(s_shutter, MathF.Min(_look.Motion.shutterAngle.value / 360, 1));
        material.SetInt(s_samples, Maths.Clamp(_look.Motion.sampleCount.value, 2, 32));
        var smeared = Small(source, 2);
        Graphics.Blit(source, smeared, material, 0);
        Graphics.Blit(smeared, source, material, 1);
        RenderTexture.ReleaseTemporary(smeared);
    }

    /// <summary>Whether the view differs from the frame before. False in the camera's first frame and after a pause.</summary>
    bool Moves(Camera camera)
    {
        var seen = camera.Projection * camera.View;
        if (_seenFrame != Time.Frame) _seenBefore = _seenFrame == Time.Frame - 1 ? _seen : seen;
        _seen = seen;
        _seenFrame = Time.Frame;
        return _seen != _seenBefore;
    }

    static RenderTexture Small(RenderTexture source, int divisor) =>
        RenderTexture.GetTemporary(source.Width / divisor, source.Height / divisor, 0, source.Format);
}
