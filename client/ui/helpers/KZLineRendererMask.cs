using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Clips the line beside it to the mask around it or, without one, to the UI camera's picture.</summary>
public sealed class KZLineRendererMask : ScriptComponent
{
    static readonly PropertyId s_clipRect = "_ClipRect";

    readonly Vector3[] _corners = new Vector3[4];

    Material? mt;
    RectMask? mask;
    bool _hasSoughtMask;

    protected override void CreateStep()
    {
        var line = Get<LineRenderer>();
        if (line) mt = line.Material;
    }

    /// <summary>The mask is sought later: what a list or screen is given gets its parent only after it was enabled.</summary>
    protected override void EnableStep() => _hasSoughtMask = false;

    protected override void LateStep()
    {
        if (!mt) return;
        if (!_hasSoughtMask) mask = GetAbove<RectMask>(inactive: true);
        _hasSoughtMask = true;
        mt.SetVector(s_clipRect, mask ? AreaOf(mask) : SeenArea());
    }

    Vector4 AreaOf(RectMask mask)
    {
        mask.RectTransform.GetWorldCorners(_corners);
        return new(_corners[0].x, _corners[0].y, _corners[2].x, _corners[2].y);
    }

    static Vector4 SeenArea()
    {
        var camera = EngineUtils.uiCamera;
        if (!camera) return default;
        var height = camera.OrthographicSize;
        var width = height * Screen.Width / Screen.Height;
        return new(-width, -height, width, height);
    }
}
