using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Moves a number of the image's material along a curve. All images with that material show it, since it isn't copied.
/// </summary>
public sealed class UIImageCurveShader : ScriptComponent
{
    public Curve curve = new();
    public float speed = 1;
    public string floatName = "_Percent";

    Material? _material;
    float _time;
    bool _start;

    /// <summary>From then on the curve runs until the component is disabled.</summary>
    public void StartCurve()
    {
        Log.Line("-----UIImageCurveShader----UIImageCurveShader.StartCurve()");
        _time = 0;
        _start = true;
    }

    protected override void CreateStep()
    {
        Log.Line("-----UIImageCurveShader----UIImageCurveShader.Awake()");
        curve.Before = curve.After = WrapMode.Once;
        var image = Get<Image>();
        if (image) _material = image.Material;
    }

    protected override void EnableStep() => _start = false;

    protected override void FrameStep()
    {
        if (!_start || !_material) return;
        _time += Time.Delta * speed;
        _material.SetFloat(floatName, curve.Evaluate(_time));
    }
}
