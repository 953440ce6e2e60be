/*
 * Builds each control as a small tree of scene objects: a root part with the control's component,
 * then child pictures and labels, which are handed to the control through its properties. The
 * private helpers create a part, attach it to its parent and give it a size; the callers then set
 * anchors and offsets to place it. Nothing is kept between calls, and the caller gets the
 * control's component, not its object.
 */
namespace Engine.UI;

/// <summary>Builds controls in code from a few sprites, each in a default size.</summary>
public static class ControlFactory
{
    /// <summary>The sprites that controls are made of. A null sprite shows as plain colour.</summary>
    public sealed class Sprites
    {
        /// <summary>
        /// Some sprites serve several controls: frame is also the toggle's box, fill the scroll
        /// bar's handle, and check the mark in a dropdown's rows.
        /// </summary>
        public Sprite? button, frame, panel, track, fill, handle, check, arrow;
    }

    /// <summary>
    /// Insets and part sizes derive from these two, but the default widths of 200 and 240 are
    /// separate and don't follow a change.
    /// </summary>
    const float Height = 48, Margin = 14;

    public static Button NewButton(Sprites sprites, Transform? parent, string text)
    {
        var button = NewPicture("Button", parent, sprites.button, 200, Height).Object.Add<Button>();
        // The margin applies on all four sides, so a button of 200 by 48 leaves 172 by 20 for its
        // text.
        Stretch(NewLabel("Text", button.Transform, text, TextAnchor.MiddleCenter), Margin);
        return button;
    }

    public static Toggle NewToggle(Sprites sprites, Transform? parent, string text)
    {
        var toggle = New<Toggle>("Toggle", parent, 200, Height);
        var box = NewPicture("Box", toggle.Transform, sprites.frame, Height, 0);
        // Anchored along the left edge from bottom to top, the box takes its height from the
        // toggle, and its size delta of 48 by 0 only sets the width.
        box.RectTransform.AnchorMin = new(0, 0);
        box.RectTransform.AnchorMax = new(0, 1);
        box.RectTransform.Pivot = new(0, 0.5f);
        toggle.Target = box;
        toggle.Mark = NewPicture("Mark", box.Transform, sprites.check, 0, 0);
        Stretch(toggle.Mark, Margin / 2);
        // The text starts at 48 + 14 = 62, just past the box.
        Stretch(NewLabel("Text", toggle.Transform, text, TextAnchor.MiddleLeft), 0, Height + Margin);
        return toggle;
    }

    /// <summary>The handle's way is inset, so that the handle can stand out at both ends; the fill covers that inset too.</summary>
    public static Slider NewSlider(Sprites sprites, Transform? parent)
    {
        var slider = NewPicture("Slider", parent, sprites.track, 240, Height / 2).Object.Add<Slider>();
        var way = New<RectTransform>("Way", slider.Transform, 0, 0);
        Stretch(way, 0, Height / 4, Height / 4);
        var fill = NewPicture("Fill", way, sprites.fill, 0, 0);
        var handle = NewPicture("Handle", way, sprites.handle, 0, 0);
        // Negative insets undo those of the way: it loses 12 at each end, and a fill across all of
        // it reaches 12 beyond, back to the track's edges.
        Stretch(fill, 0, -Height / 4, -Height / 4);
        handle.RectTransform.AnchorMin = new(0, 0);
        handle.RectTransform.AnchorMax = new(0, 1);
        // The height adds to the way's: 24 + 12 = 36, equal to the width of 48 * 0.75, so the
        // handle is square and stands out above and below.
        handle.RectTransform.SizeDelta = new(Height * 0.75f, Height / 4);
        slider.Fill = fill.RectTransform;
        slider.Handle = handle.RectTransform;
        slider.Target = handle;
        return slider;
    }

    public static ScrollBar NewScrollBar(Sprites sprites, Transform? parent)
    {
        var bar = NewPicture("ScrollBar", parent, sprites.track, 240, Height / 2).Object.Add<ScrollBar>();
        var handle = NewPicture("Handle", bar.Transform, sprites.fill, 0, 0);
        Stretch(handle, 0);
        bar.Handle = handle.RectTransform;
        bar.Target = handle;
        return bar;
    }

    public static InputField NewInputField(Sprites sprites, Transform? parent, string placeholder)
    {
        var field = NewPicture("InputField", parent, sprites.frame, 240, Height).Object.Add<InputField>();
        // The mask clips text that is longer than the field. Its insets add up to 14 at the sides
        // and 7 above and below.
        var area = New<RectMask>("Area", field.Transform, 0, 0);
        Stretch(area.RectTransform, Margin / 2, Margin / 2, Margin / 2);
        field.Placeholder = NewLabel("Placeholder", area.Transform, placeholder, TextAnchor.MiddleLeft);
        field.Placeholder.Color = Color.White with { a = 0.5f };
        field.Label = NewLabel("Text", area.Transform, "", TextAnchor.MiddleLeft);
        Stretch(field.Placeholder, 0);
        Stretch(field.Label, 0);
        return field;
    }

    public static Dropdown NewDropdown(Sprites sprites, Transform? parent, params string[] options)
    {
        var dropdown = NewPicture("Dropdown", parent, sprites.frame, 240, Height).Object.Add<Dropdown>();
        dropdown.Caption = NewLabel("Text", dropdown.Transform, "", TextAnchor.MiddleLeft);
        // Keeps the rightmost 48 units free for the arrow, which is centred in them, 24 from the
        // edge.
        Stretch(dropdown.Caption, 0, Margin, Height);
        var arrow = NewPicture("Arrow", dropdown.Transform, sprites.arrow, Height / 3, Height / 3).RectTransform;
        arrow.AnchorMin = new(1, 0.5f);
        arrow.AnchorMax = new(1, 0.5f);
        arrow.AnchoredPosition = new(-Height / 2, 0);
        dropdown.List = NewList(sprites, dropdown.Transform);
        foreach (var option in options) dropdown.Options.Add(new() { text = option });
        // Options are added straight to the collection, so this comes after the loop, when caption
        // and list are set too.
        dropdown.Refresh();
        return dropdown;
    }

    static RectTransform NewList(Sprites sprites, Transform parent)
    {
        var list = NewPicture("List", parent, sprites.panel, 0, Height).RectTransform;
        list.Object.SetActive(false);
        // Anchored to the dropdown's bottom edge with the pivot at its own top, the list hangs
        // below at the same width.
        list.AnchorMin = new(0, 0);
        list.AnchorMax = new(1, 0);
        list.Pivot = new(0.5f, 1);
        var item = NewPicture("Item", list, null, 0, Height).Object.Add<Toggle>();
        item.RectTransform.AnchorMin = new(0, 1);
        item.RectTransform.AnchorMax = new(1, 1);
        item.RectTransform.Pivot = new(0.5f, 1);
        // The default colour has zero alpha, so an idle row lets the panel show through.
        item.Colors = new() { normal = default, hovered = Color.White with { a = 0.1f }, pressed = Color.White with { a = 0.2f } };
        item.Mark = NewPicture("Mark", item.Transform, sprites.check, Height / 2, Height / 2);
        item.Mark.RectTransform.AnchorMin = new(0, 0.5f);
        item.Mark.RectTransform.AnchorMax = new(0, 0.5f);
        item.Mark.RectTransform.AnchoredPosition = new(Height / 2, 0);
        Stretch(NewLabel("Text", item.Transform, "", TextAnchor.MiddleLeft), 0, Height);
        return list;
    }

    static T New<T>(string name, Transform? parent, float width, float height) where T : Component, new()
    {
        var part = new SceneObject(name).Add<T>();
        // The cast below needs a component whose object has a RectTransform; any other type would
        // throw there.
        part.Transform.SetParent(parent, false);
        ((RectTransform)part.Transform).SizeDelta = new(width, height);
        return part;
    }

    static Image NewPicture(string name, Transform? parent, Sprite? sprite, float width, float height)
    {
        var image = New<Image>(name, parent, width, height);
        image.Sprite = sprite;
        image.DrawAs = Image.Kind.Sliced;
        return image;
    }

    /// <summary>
    /// Labels start with no size, so each caller stretches them afterwards.
    /// </summary>
    static Label NewLabel(string name, Transform parent, string text, TextAnchor alignment)
    {
        var label = New<Label>(name, parent, 0, 0);
        label.Text = text;
        label.Alignment = alignment;
        return label;
    }

    static void Stretch(Graphic graphic, float edge, float left = 0, float right = 0) => Stretch(graphic.RectTransform, edge, left, right);

    /// <summary>Fills the parent except for a margin, to which <paramref name="left"/> and <paramref name="right"/> add.</summary>
    static void Stretch(RectTransform rect, float edge, float left = 0, float right = 0)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.OffsetMin = new(edge + left, edge);
        // The upper offsets point inwards when negative, hence the signs; a negative margin makes
        // the part larger than its parent.
        rect.OffsetMax = new(-edge - right, -edge);
    }
}
