namespace Engine;

public static partial class Gui
{
    static Gui() => Game.Ended += static () =>
    {
        s_parts.Clear();
        s_held = false;
        s_pressed = s_clicked = s_hovered = default;
        s_pointer = InputRecord.Mouse;
        s_at = default;
    };

    [FramePart(Phase.Gui)]
    static void DrawAll()
    {
        ReadPointer();
        // All components share one column, so that they don't cover each other.
        s_flow = new(default, GuiSkin.WindowPadding, false);
        Steps.DrawGui();
        GuiText.ForgetUnseen();
    }

    internal static void Call(ScriptComponent component)
    {
        var before = Device.Context;
        s_owner = component.InstanceId;
        s_buttons = 0;
        Color = Color.White;
        Device.SetTarget(ScreenPicture.Texture);
        // Pixels of the screen, downwards from its upper left.
        Device.Values.ViewProjection = new() { m00 = 2f / Screen.Width, m03 = -1, m11 = -2f / Screen.Height, m13 = 1, m33 = 1 };
        try { ((IGui)component).OnGui(); }
        finally { Device.Restore(before); }
    }
}
