using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Base of the components that hand a value to the material of the image beside them. The material is the image's own, not a copy, so
/// all images that share it change. An image without a material is left alone, since it is drawn with the default one.
/// </summary>
public abstract class ImageValueController : ScriptComponent
{
    private protected Material? _uiMat;

    float _last = -1;

    protected override void CreateStep()
    {
        var image = Get<Image>();
        if (image) _uiMat = image.Material;
    }

    /// <summary>Sets the material's value if it isn't the one that was set last.</summary>
    private protected void Write(PropertyId property, float value)
    {
        if (!_uiMat || value == _last) return;
        _last = value;
        _uiMat.SetFloat(property, value);
    }
}
