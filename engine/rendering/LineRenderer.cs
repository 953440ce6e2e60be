using System;

namespace Engine;

/// <summary>A band along points that always faces the camera.</summary>
public sealed class LineRenderer : StreamedRenderer
{
    [Saved("points")] Vector3[] _points = [];

    /// <summary>In world space.</summary>
    Vector3[] _places = [];

    /// <summary>Reading returns a copy; assign the array to change the points.</summary>
    public Vector3[] Points { get => [.. _points]; set => _points = [.. value]; }

    /// <summary>Whether the points are in world space; otherwise they move with the object.</summary>
    [Saved] public bool InWorld { get; set; }

    /// <summary>Its width from the first point, at 0, to the last, at 1.</summary>
    [Saved] public Curve Width { get; set; } = Curve.Constant(1);

    [Saved] public Color Color { get; set; } = Color.White;

    /// <summary>Joins the last point to the first.</summary>
    [Saved] public bool Loop { get; set; }

    /// <summary>Repeats the texture with each unit of length; otherwise it is stretched over the whole line.</summary>
    [Saved] public bool Tiled { get; set; }

    public void SetPoint(int index, Vector3 point) => _points[index] = point;

    public override Bounds Bounds
    {
        get
        {
            if (_points.Length == 0) return new(Transform.Position, default);
            var bounds = Bounds.Around(_points);
            if (!InWorld) bounds = Scenery.Transform(bounds, Transform.ToWorld);
            var widest = 0f;
            for (var i = 0; i < _points.Length; i++) widest = MathF.Max(widest, Width.Evaluate(ShareAt(i)));
            bounds.extents += new Vector3(widest, widest, widest);
            return bounds;
        }
    }

    private protected override void Stream(in Viewpoint from)
    {
        var count = _points.Length;
        if (count < 2) return;
        Place(count);
        var pieces = Loop ? count : count - 1;
        var length = 0f;
        if (!Tiled)
            for (var i = 0; i < pieces; i++) length += Vector3.Distance(_places[i], _places[(i + 1) % count]);
        var room = StreamedQuads.Add(pieces);
        Color32 color = Color;
        var side = SideAt(0, from);
        var along = 0f;
        for (var i = 0; i < pieces; i++)
        {
            int next = (i + 1) % count;
            var nextSide = SideAt(next, from);
            var nextAlong = along + Vector3.Distance(_places[i], _places[next]);
            var (u, nextU) = Tiled ? (along, nextAlong) : (along / length, nextAlong / length);
            StreamedQuads.Fill(room.Slice(i * 4, 4),
                _places[i] - side, _places[i] + side, _places[next] + nextSide, _places[next] - nextSide,
                new(u, 0), new(nextU, 1), color);
            side = nextSide;
            along = nextAlong;
        }
    }

    private protected override Material Default => DefaultMaterials.Line;

    void Place(int count)
    {
        if (_places.Length < count) _places = new Vector3[count];
        if (InWorld) _points.CopyTo(_places, 0);
        else for (var i = 0; i < count; i++) _places[i] = Transform.ToWorldPoint(_points[i]);
    }

    /// <summary>The offset from a point to the band's upper edge, at right angles to the line and to the view direction.</summary>
    Vector3 SideAt(int i, in Viewpoint from)
    {
        var last = _points.Length - 1;
        var before = i > 0 ? i - 1 : Loop ? last : 0;
        var after = i < last ? i + 1 : Loop ? 0 : last;
        var look = from.Orthographic ? from.Ahead : _places[i] - from.Position;
        Vector3 arriving = Across(_places[i] - _places[before], look), leaving = Across(_places[after] - _places[i], look);
        var side = (arriving + leaving).Normalized;
        // A mitre joint: wider at bends so that the band keeps its width, with a limit for sharp turns.
        var straight = arriving == Vector3.Zero ? leaving : arriving;
        return side * (Width.Evaluate(ShareAt(i)) / 2 / MathF.Max(Vector3.Dot(side, straight), 0.3f));
    }

    static Vector3 Across(Vector3 way, Vector3 look) => Vector3.Cross(look, way).Normalized;

    float ShareAt(int i) => _points.Length > 1 ? (float)i / (_points.Length - 1) : 0;
}
