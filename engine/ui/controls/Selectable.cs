using Engine.Pointers;

namespace Engine.UI;

/// <summary>Something that the pointer can use. It looks different while it is pointed at, pressed or switched off.</summary>
public class Selectable : UIComponent, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    public enum Transition { None, Tint, Sprites }

    public new enum State { Normal, Hovered, Pressed, Disabled }

    bool _over, _down;

    /// <summary>Its own switch for being usable; see also <see cref="CanBeUsed"/>.</summary>
    [Saved, Message]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    /// <summary>How it shows its state.</summary>
    [Saved] public Transition Look { get; set => ChangeLook(ref field, value); } = Transition.Tint;

    /// <summary>The graphic that shows the state. Null means the graphic on the same object.</summary>
    [Saved] public Graphic? Target { get; set => ChangeLook(ref field, value); }

    [Saved] public StateColors Colors { get; set => ChangeLook(ref field, value); } = new();

    [Saved] public StateSprites Sprites { get; set => ChangeLook(ref field, value); }

    /// <summary>Whether it is interactable, active and enabled, and all canvas groups above it allow its use.</summary>
    public bool CanBeUsed => Interactable && ActiveAndEnabled && CanvasGroup.AllowsUse(Owner);

    public State CurrentState =>
        !CanBeUsed ? State.Disabled
        : _down && (_over || FollowsPointer) ? State.Pressed
        : _over ? State.Hovered
        : State.Normal;

    /// <summary>Whether a press goes on when the pointer leaves it.</summary>
    private protected virtual bool FollowsPointer => false;

    /// <summary>False until the creation step; before that its references may be only partly loaded.</summary>
    private protected bool IsCreated => Has(Stage.Created);

    public virtual void OnPointerEnter(PointerData data)
    {
        _over = true;
        Show();
    }

    public virtual void OnPointerExit(PointerData data)
    {
        _over = false;
        Show();
    }

    public virtual void OnPointerDown(PointerData data)
    {
        if (!Accepts(data)) return;
        _down = true;
        Show();
    }

    public virtual void OnPointerUp(PointerData data)
    {
        if (data.Button != KeyCode.MouseLeft) return;
        _down = false;
        Show();
    }

    protected override void EnableStep() => Show(true);

    protected override void DisableStep()
    {
        _over = _down = false;
        ShowPlain();
    }

    protected override void GroupsChangedStep() => Show();

    private protected bool Accepts(PointerData data) => data.Button == KeyCode.MouseLeft && CanBeUsed;

    void ChangeLook<T>(ref T member, T value)
    {
        if (IsOn) ShowPlain();
        member = value;
        Show(true);
    }

    void Show(bool atOnce = false)
    {
        if (!IsOn) return;
        // Looked up here, because code often adds the graphic after the control. Setting the target shows the state.
        var beside = Target ? null : Get<Graphic>();
        if (beside) Target = beside;
        else if (Look == Transition.Tint && Target) TintFades.Start(Target, Colors[CurrentState], atOnce ? 0 : Colors.fadeSeconds);
        else if (Look == Transition.Sprites && Target is Image image && image) image.OverrideSprite = Sprites[CurrentState];
    }

    void ShowPlain()
    {
        if (Look == Transition.Tint && Target) TintFades.Start(Target, Color.White, 0);
        else if (Look == Transition.Sprites && Target is Image image && image) image.OverrideSprite = null;
    }
}
