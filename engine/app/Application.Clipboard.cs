namespace Engine;

public static partial class Application
{
    static string s_clipboard = "";

    /// <summary>Text shared with other programs; without a window only with oneself.</summary>
    public static string Clipboard
    {
        get => Window.Clipboard ?? s_clipboard;
        set => Window.Clipboard = s_clipboard = value ?? "";
    }
}
