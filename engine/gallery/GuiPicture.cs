namespace Engine;

/// <summary>Draws a picture over the finished one.</summary>
public sealed class GuiPicture : ScriptComponent, IGui
{
    public Texture? picture;

    /// <summary>In pixels from the screen's upper left.</summary>
    public Rect place;

    public void OnGui() => Gui.Draw(place, Color.White, picture);
}
