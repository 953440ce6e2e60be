namespace Engine;

/// <summary>A row, column or area that ends with its <c>using</c> block; the outer layout then continues.</summary>
public readonly ref struct GuiScope
{
    readonly GuiFlow _outer;
    readonly bool _takesRoom;

    internal GuiScope(GuiFlow outer, bool takesRoom)
    {
        _outer = outer;
        _takesRoom = takesRoom;
    }

    public void Dispose() => Gui.Close(_outer, _takesRoom);
}
