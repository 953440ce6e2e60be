namespace Engine;

public static partial class Gui
{
    static GuiFlow s_flow;

    /// <summary>Puts what follows in the block side by side.</summary>
    public static GuiScope Row() => Open(new(s_flow.Corner, s_flow.Next, true), true);

    public static GuiScope Column() => Open(new(s_flow.Corner, s_flow.Next, false), true);

    /// <summary>A column at a fixed place. Places named inside it are counted from its corner.</summary>
    public static GuiScope Area(Rect place) => Area(Absolute(place), default);

    public static void Space(float length) => s_flow.Skip(length);

    internal static void Close(GuiFlow outer, bool takesRoom)
    {
        var size = s_flow.Size;
        s_flow = outer;
        if (takesRoom) s_flow.Take(size);
    }

    static GuiScope Area(Rect place, Vector2 padding) => Open(new(place.Position, place.Position + padding, false), false);

    static GuiScope Open(GuiFlow inner, bool takesRoom)
    {
        var outer = s_flow;
        s_flow = inner;
        return new(outer, takesRoom);
    }

    static Rect Absolute(Rect place) => new(place.Position + s_flow.Corner, place.Size);

    /// <summary>Takes the next free rectangle of the flow. A side that the caller leaves at 0 is as long as its content needs.</summary>
    static Rect Next(Vector2 needed, float width, float height)
    {
        var place = new Rect(s_flow.Next + GuiSkin.Margin, new(width > 0 ? width : needed.x, height > 0 ? height : needed.y));
        s_flow.Take(place.Size + 2 * GuiSkin.Margin);
        return place;
    }
}
