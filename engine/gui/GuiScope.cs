namespace Engine;

/// <summary>A part of the GUI that ends with its <c>using</c> block; things go on where they were before it.</summary>
public readonly ref struct GuiScope
{
    readonly GuiFlow _outer;
    readonly bool _takesRoom;

    internal GuiScope(GuiFlow outer, bool takesRoom) => (_outer, _takesRoom) = (outer, takesRoom);

    public void Dispose() => Gui.Close(_outer, _takesRoom);
}
