namespace KZ;

/// <summary>A named part of a script's screen or cell.</summary>
public sealed class UILuaElement : KZLuaElement
{
    public enum ElementType
    {
        Object, Canvas, Transform, Button, Label, Image, RawImage, Slider, Dropdown, InputField,
        Toggle, ScrollView, EventTrigger, BaseList, Drag, Drop, PressedTrigger, DropEnterAndExit, Animation, SpriteText,
        ClickComponent, CanvasGroup, GridLayout, LoopVerticalScrollView, InlineText,
        RectTransform, RichLabel, RichInputField, RichDropdown, ItemDrag,
        EmojiText, ChatScrollView, SuperScrollView, AnimationPlayController, DynamicIcon, TweenAnimationGroup,
    }

    /// <summary>A note for readers of the template. The reference alone decides what the script gets.</summary>
    public ElementType type;
}
