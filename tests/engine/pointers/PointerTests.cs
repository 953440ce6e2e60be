using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.pointers;

public sealed class PointerTests : IDisposable
{
    static readonly List<string> s_log = [];

    sealed class Block : Graphic;

    /// <summary>Writes down what it is told.</summary>
    abstract class Teller : UIComponent
    {
        public Action<TriggerKind>? Then;

        protected void Note(PointerData data)
        {
            s_log.Add($"{Name} {data.Kind}");
            Then?.Invoke(data.Kind);
        }
    }

    sealed class Clicks : Teller, IPointerClick
    {
        public void OnPointerClick(PointerData data) => Note(data);
    }

    sealed class Presses : Teller, IPointerDown, IPointerUp
    {
        public void OnPointerDown(PointerData data) => Note(data);
        public void OnPointerUp(PointerData data) => Note(data);
    }

    sealed class Drags : Teller, IDragPress, IBeginDrag, IDrag, IEndDrag
    {
        public void OnDragPress(PointerData data) => Note(data);
        public void OnBeginDrag(PointerData data) => Note(data);
        public void OnDrag(PointerData data) => Note(data);
        public void OnEndDrag(PointerData data) => Note(data);
    }

    sealed class Drops : Teller, IDrop
    {
        public void OnDrop(PointerData data)
        {
            Note(data);
            s_log.Add($"of {(data.Dragged ? data.Dragged.Name : "nothing")}");
        }
    }

    sealed class Borders : Teller, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerData data) => Note(data);
        public void OnPointerExit(PointerData data) => Note(data);
    }

    sealed class Wheels : Teller, IWheel
    {
        public void OnWheel(PointerData data) => s_log.Add($"{Name} {data.Wheel.y}");
    }

    readonly TestGame _game = new(options => options with { Width = 400, Height = 300 });
    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    readonly Finger _finger, _mouse;

    public PointerTests()
    {
        s_log.Clear();
        (_finger, _mouse) = (new(_game), Finger.Mouse(_game));
        // A list with a button in it, and beside it a target and an icon to be dragged.
        var list = Place(_canvas.Object, "List", 0, 0, 200, 300, typeof(Drags), typeof(Wheels));
        Place(list, "Button", 50, 100, 100, 40, typeof(Clicks), typeof(Presses));
        Place(_canvas.Object, "Target", 250, 0, 150, 100, typeof(Drops));
        Place(_canvas.Object, "Icon", 250, 200, 50, 50, typeof(Drags), typeof(Presses));
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>From the lower left corner of the parent.</summary>
    static SceneObject Place(SceneObject parent, string name, float x, float y, float width, float height, params Type[] parts)
    {
        var block = new SceneObject(name).Add<Block>();
        var rect = block.RectTransform;
        rect.SetParent(parent.Transform, false);
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = default;
        (rect.AnchoredPosition, rect.SizeDelta) = (new(x, y), new(width, height));
        foreach (var part in parts) block.Object.Add(part);
        return block.Object;
    }

    static string Told()
    {
        var told = string.Join(", ", s_log);
        s_log.Clear();
        return told;
    }

    public static TheoryData<string, Action<PointerTests>, string> Gestures => new()
    {
        { "tap", t => t._finger.Tap("Button"), "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        { "tap within a frame", t => { t.Push(InputKind.Press, 100, 120); t.Push(InputKind.Release, 100, 120); t._game.Step(); }, "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        { "long hold", t => t._finger.Tap("Button", 3), "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        { "trembling tap", t => { t._finger.Press("Button"); t._finger.Move(new Vector2(106, 128)); t._finger.Release(); }, "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        { "scroll by a button", t => t._finger.Drag("Button", new Vector2(100, 134), 2), "Button PointerDown, List DragPress, Button PointerUp, List BeginDrag, List Drag, List EndDrag" },
        { "drag to a target", t => t._finger.Drag("Icon", "Target", 1), "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Target Drop, of Icon, Icon EndDrag" },
        { "drag to nowhere", t => t._finger.Drag("Icon", new Vector2(399, 299), 1), "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Icon EndDrag" },
        { "second button", t => { t._mouse.Press("Icon", KeyCode.MouseRight); t._mouse.Move("Target"); t._mouse.Release(KeyCode.MouseRight); }, "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Target Drop, of Icon, Icon EndDrag" },
        { "two fingers", t => { t._finger.Press("Button"); new Finger(t._game, 1).Tap("Icon"); t._finger.Release(); }, "Button PointerDown, List DragPress, Icon PointerDown, Icon DragPress, Icon PointerUp, Button PointerUp, Button PointerClick" },
        { "focus lost", t => { t._finger.Press("Icon"); t._finger.Move("Target"); t.Push(InputKind.FocusLost); t._game.Step(); t._finger.Release(); }, "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Icon EndDrag" },
        { "cancelled touch", t => { t._finger.Press("Button"); t.Push(InputKind.Cancel); t._game.Step(); }, "Button PointerDown, List DragPress, Button PointerUp" },
        { "wheel", t => t._mouse.Turn("Button", new(0, -2)), "List -2" },
    };

    [Theory]
    [MemberData(nameof(Gestures))]
    public void A_gesture_is_told_in_its_order(string gesture, Action<PointerTests> make, string expected)
    {
        make(this);
        Assert.Equal((gesture, expected), (gesture, Told()));
        // Nothing of it is left over.
        _finger.Tap("Button");
        Assert.EndsWith("Button PointerClick", Told());
    }

    void Push(InputKind kind, float x = 0, float y = 0) => Input.Push(new(kind) { Position = new(x, y) });
}
