/*
 * Measures how long a forced layout takes after a row joins a list, and whether other lists on the
 * canvas make it dearer. The constructor builds the lists and keeps the first one with an extra
 * row. AddRow then takes that row out and puts it back, so every call starts and ends with the
 * same tree.
 */
using Engine;
using Engine.UI;

namespace Bench.engine.ui.layout;

/// <summary>A list among others of a screen, which gets a row and needs its place at once.</summary>
public sealed class AddedRowMeasures : MeasuredGame
{
    const int Rows = 20;

    readonly RectTransform _list, _row;

    public AddedRowMeasures(int lists)
    {
        var canvas = new SceneObject().Add<Canvas>();
        for (int i = 0; i < lists; i++)
        {
            // Each list sits in a plain rectangle of its own, which is why the first list is found
            // below as the first child of the canvas's first child.
            var list = New<ColumnLayout>(New<RectTransform>(canvas));
            list.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
            for (int k = 0; k < Rows; k++)
                NewRow(list);
        }
        _list = (RectTransform)canvas.Transform.GetChild(0).GetChild(0);
        _row = NewRow(_list);
        Game.Step(0.1f);
    }

    [Measure("a row added to a list of 20, forced, 100 lists beside one", Size = 100, PeerSize = 1, Target = 1.5, TargetBytes = 0)]
    public void AddRow()
    {
        _row.SetParent(null, false);
        // Lays out the list without the row first. Otherwise the row would be back before any
        // layout had seen it gone.
        Canvas.ForceUpdate();
        _row.SetParent(_list, false);
        Canvas.ForceUpdate();
    }

    static RectTransform NewRow(Component list)
    {
        var row = New<Image>(list);
        row.Object.Add<LayoutElement>().PreferredHeight = 30;
        return row.RectTransform;
    }

    static T New<T>(Component parent) where T : Component, new()
    {
        var part = new SceneObject().Add<T>();
        part.Transform.SetParent(parent.Transform, false);
        return part;
    }
}
