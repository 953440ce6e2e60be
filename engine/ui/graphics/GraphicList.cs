using System.Collections.Generic;

namespace Engine.UI;

/// <summary>The graphics of a canvas.</summary>
public static class GraphicList
{
    /// <summary>Adds the canvas's own enabled graphics, from back to front; not those of nested canvases.</summary>
    public static void Find(Canvas canvas, List<Graphic> graphics)
    {
        foreach (var graphic in canvas.GetAllBelow<Graphic>())
            if (graphic.IsOn && ReferenceEquals(graphic.Canvas, canvas)) graphics.Add(graphic);
    }
}
