namespace Engine;

/// <summary>Applies the effects of all <see cref="PostVolume"/>s to the picture of the camera beside it.</summary>
public sealed partial class PostLayer : Behaviour, IPostProcess
{
    readonly PostLook _look = new();

    bool IPostProcess.ReadsDepth => _look.Focus.Shows || _moves;

    bool IPostProcess.Prepare(Camera camera)
    {
        PostVolume.Gather(_look);
        _moves = _look.Motion.Shows && Moves(camera);
        return _moves || _look.Focus.Shows || _look.Bloom.Shows || Finishes;
    }

    /// <summary>The blurs work on small copies and are blended over the source. All other effects share one last pass.</summary>
    void IPostProcess.Draw(Camera camera, RenderTexture source, RenderTexture? destination)
    {
        if (_look.Focus.Shows) DrawFocus(source);
        if (_moves) DrawMotion(source);
        var glow = _look.Bloom.Shows ? DrawGlow(source) : null;
        if (glow || Finishes) Finish(source, glow, destination);
        else Graphics.Blit(source, destination);
        RenderTexture.ReleaseTemporary(glow);
    }

    void IPostProcess.Warm()
    {
        var source = RenderTexture.GetTemporary(64, 64);
        var target = RenderTexture.GetTemporary(64, 64);
        DrawFocus(source);
        DrawMotion(source);
        var glow = DrawGlow(source);
        _look.Aberration.enabled.value = true;
        _look.Grading.enabled.value = true;
        // Every set of keywords for the last pass.
        for (var set = 0; set < 8; set++)
        {
            _look.Aberration.intensity.value = set & 1;
            _look.Grading.tonemapper.value = (Tonemapper)(set >> 1 & 1);
            Finish(source, set < 4 ? null : glow, target);
        }
        RenderTexture.ReleaseTemporary(source);
        RenderTexture.ReleaseTemporary(target);
        RenderTexture.ReleaseTemporary(glow);
    }

    static Material MaterialOf(ref Material? known, string shader) => known ? known : known = new(Shader.Find(shader));

    static void Switch(Material material, string keyword, bool on)
    {
        if (on) material.EnableKeyword(keyword);
        else material.DisableKeyword(keyword);
    }
}
