namespace Engine;

public static partial class Application
{
    static string s_clipboard = "";

    /// <summary>The system's clipboard text. Without a window it is kept inside the process.</summary>
    public static string Clipboard
    {
        get => Window.Clipboard ?? s_clipboard;
        set => Window.Clipboard = s_clipboard = value ?? "";
    }
}
