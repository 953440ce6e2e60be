using System;
using Engine;
using Engine.UI;

/// <summary>
/// Gives the corners of a radar chart with five axes to the material that draws it. Corners are pixels from the upper left of the
/// screen, so the chart must lie on an overlay canvas.
/// </summary>
public sealed class DrawPentagon : ScriptComponent
{
    const int HighestValue = 5;

    static readonly PropertyId s_value = "Value", s_pointNum = "PointNum";

    /// <summary>Not quite those of a regular pentagon.</summary>
    static readonly Vector2[] s_axes =
    [
        new(0, 1), new(0.9672506f, 0.25382337f), new(0.5587891f, -0.8293098f), new(-0.5587891f, -0.8293098f), new(-0.9672506f, 0.25382337f),
    ];

    public Image? image;

    /// <summary>The image's. Others that show it show the same chart.</summary>
    public Material? mat;

    /// <summary>The value on each axis, from 0 to 5.</summary>
    public int Vertindex1, Vertindex2, Vertindex3, Vertindex4, Vertindex5;

    /// <summary>Pixels between two values.</summary>
    public int Length = 20;

    readonly Vector4[,] _points = new Vector4[s_axes.Length, HighestValue + 1];

    /// <summary>Places the values on the axes, around the image's position.</summary>
    public void SetVector()
    {
        if (!image) return;
        var middle = image.Transform.Position;
        var height = Camera.Main ? Camera.Main.PixelHeight : Screen.Height;
        for (var axis = 0; axis < s_axes.Length; axis++)
            for (var value = 0; value <= HighestValue; value++)
            {
                var offset = s_axes[axis] * (value * Length);
                _points[axis, value] = new(middle.x + offset.x, height - (middle.y + offset.y), 0, 0);
            }
    }

    /// <summary>Shows the present values.</summary>
    public void SetPentagon()
    {
        if (!mat) return;
        SetVector();
        ReadOnlySpan<int> values = [Vertindex1, Vertindex2, Vertindex3, Vertindex4, Vertindex5];
        Span<Vector4> corners = stackalloc Vector4[s_axes.Length];
        for (var axis = 0; axis < corners.Length; axis++) corners[axis] = _points[axis, Math.Clamp(values[axis], 0, HighestValue)];
        mat.SetVectors(s_value, corners);
        mat.SetInt(s_pointNum, corners.Length);
    }

    protected override void CreateStep()
    {
        if (image) mat = image.Material;
        SetPentagon();
    }

    protected override void FrameStep() => SetPentagon();
}
