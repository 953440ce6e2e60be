using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Clips the line beside it to the mask around it, also while a list scrolls. Without a mask, to the UI camera's picture.</summary>
public sealed class KZLineRendererMask : ScriptComponent
{
    static readonly PropertyId s_clipRect = "_ClipRect";

    readonly Vector3[] _corners = new Vector3[4];

    RectMask? mask;
    Material? mt;
    ScrollView? _list;

    protected override void CreateStep()
    {
        var line = Get<LineRenderer>();
        if (line) mt = line.Material;
        _list = GetAbove<ScrollView>(inactive: true);
        if (_list) _list.Changed.Add(ClipAgain);
    }

    protected override void EnableStep()
    {
        mask = GetAbove<RectMask>(inactive: true);
        Clip();
    }

    protected override void DestroyStep()
    {
        if (_list) _list.Changed.Remove(ClipAgain);
    }

    void ClipAgain(Vector2 position) => Clip();

    void Clip()
    {
        if (mt) mt.SetVector(s_clipRect, mask ? AreaOf(mask) : Seen());
    }

    Vector4 AreaOf(RectMask mask)
    {
        mask.RectTransform.GetWorldCorners(_corners);
        return new(_corners[0].x, _corners[0].y, _corners[2].x, _corners[2].y);
    }

    static Vector4 Seen()
    {
        var camera = EngineUtils.uiCamera;
        if (!camera) return default;
        var height = camera.OrthographicSize;
        var width = height * Screen.Width / Screen.Height;
        return new(-width, -height, width, height);
    }
}
