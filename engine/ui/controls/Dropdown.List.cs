/*
 * Builds, places and removes the list of options that a dropdown shows. Open covers the canvas,
 * copies the template, has Fill add one toggle per option and lets KeepInside turn the list
 * upwards if needed. A click on a toggle leads to Choose, a press on the cover to Close. _list and
 * _surroundings hold what Open has made until Close destroys it, and a living _list stops a second
 * opening.
 */
using System;
using Engine.Pointers;

namespace Engine.UI;

public partial class Dropdown
{
    /// <summary>A sorting order above all other canvases.</summary>
    const int OnTop = 30000;

    SceneObject? _list, _surroundings;

    [Message]
    public void Open()
    {
        // Without options, Fill would make the list one item shorter than its template, so nothing
        // opens.
        if (_list || !List || Options.Count == 0) return;
        var canvas = Canvas.Of(Owner);
        if (!canvas) return;
        _surroundings = CoverAll(canvas.Root);
        _list = SceneObject.Copy(List.Object, List.Parent);
        PutOnTop(_list, canvas.Root, 1);
        _list.SetActive(true);
        Fill((RectTransform)_list.Transform);
        // This comes last because it needs the height that Fill has set.
        KeepInside((RectTransform)_list.Transform, canvas.Root.RectTransform);
    }

    [Message]
    public void Close()
    {
        if (_list) SceneObject.Destroy(_list);
        if (_surroundings) SceneObject.Destroy(_surroundings);
        _list = _surroundings = null;
    }

    /// <summary>An invisible cover of the canvas. A press outside the list hits it, closes the list and does nothing else.</summary>
    SceneObject CoverAll(Canvas root)
    {
        var cover = new SceneObject("Around " + Name);
        cover.Transform.SetParent(root.Transform, false);
        cover.Add<Image>().Color = default;
        var rect = (RectTransform)cover.Transform;
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        // The cover gets order 30000 and the list 30001, so presses on options reach the list.
        PutOnTop(cover, root, 0);
        var press = new EventTrigger.Entry { Kind = TriggerKind.PointerDown };
        press.Event.Add(_ => Close());
        cover.Add<EventTrigger>().Entries.Add(press);
        return cover;
    }

    static void PutOnTop(SceneObject o, Canvas root, int level)
    {
        o.Layer = root.Object.Layer;
        var canvas = o.Add<Canvas>();
        canvas.OwnSorting = true;
        canvas.SortingLayer = root.SortingLayer;
        canvas.SortingOrder = OnTop + level;
    }

    /// <summary>The list grows with its options up to the height that its template has.</summary>
    void Fill(RectTransform list)
    {
        var first = list.GetBelow<Toggle>(true);
        if (!first) throw new InvalidOperationException("The list of a dropdown needs a toggle that stands for an option");
        var content = (RectTransform)first.Transform.Parent!;
        var height = first.RectTransform.Rect.height;
        for (var i = 0; i < Options.Count; i++) AddItem(first, i, height);
        // Hidden only after the loop, since the items are copies of it and nothing here activates
        // them.
        first.Object.SetActive(false);

        // The content already has room for one item: with a content height of 28 and items of 20,
        // five options need 28 + 4 * 20 = 108.
        var grown = content.Rect.height + height * (Options.Count - 1);
        if (content != list)
        {
            // The margin around the content's parent is added back: if the list is 150 high and
            // that parent 146, the list becomes min(150, 108 + 4) = 112.
            var around = list.Rect.height - ((RectTransform)content.Parent!).Rect.height;
            content.SetSize(RectTransform.Axis.Vertical, grown);
            grown = MathF.Min(list.Rect.height, grown + around);
        }
        list.SetSize(RectTransform.Axis.Vertical, grown);
    }

    void AddItem(Toggle first, int number, float height)
    {
        var item = SceneObject.Copy(first, first.Transform.Parent);
        item.Name = Options[number].text;
        item.Group = null;
        item.RectTransform.AnchoredPosition -= new Vector2(0, height * number);
        var label = item.GetBelow<Label>(true);
        if (label) label.Text = Options[number].text;
        foreach (var image in item.GetAllBelow<Image>(true))
        {
            if (image == item.Target || image == item.Mark) continue;
            Show(image, Options[number].sprite);
            break;
        }
        // Set before the handler is added, so marking the current option can't call Choose.
        item.SetSilently(number == Value);
        // The toggle's value is ignored: a click on the current option switches it off, but still chooses it.
        item.Changed.Add(_ => Choose(number));
    }

    void Choose(int number)
    {
        // Closing first means that handlers of Changed run when the list is already gone.
        Close();
        if (CanBeUsed) Value = number;
    }

    /// <summary>A list that would leave the screen at the bottom opens upwards, if there is more room.</summary>
    void KeepInside(RectTransform list, RectTransform screen)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        list.GetWorldCorners(corners);
        if (screen.ToLocalPoint(corners[0]).y >= screen.Rect.y) return;
        RectTransform.GetWorldCorners(corners);
        var below = screen.ToLocalPoint(corners[0]).y - screen.Rect.y;
        var above = screen.Rect.YMax - screen.ToLocalPoint(corners[1]).y;
        if (above <= below) return;
        var (min, max) = (list.AnchorMin, list.AnchorMax);
        // Mirrors the list vertically within its parent: anchors at 0, pivot 1 and offset -2
        // become anchors at 1, pivot 0 and offset 2. Min takes its value from max and the reverse,
        // so that min stays the smaller one.
        list.AnchorMin = min with { y = 1 - max.y };
        list.AnchorMax = max with { y = 1 - min.y };
        list.Pivot = list.Pivot with { y = 1 - list.Pivot.y };
        list.AnchoredPosition = list.AnchoredPosition with { y = -list.AnchoredPosition.y };
    }
}
