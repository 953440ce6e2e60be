using System;
using Engine;

namespace Reel;

/// <summary>Draws fades, dissolves and titles over the picture of a cutscene.</summary>
public sealed class DirectorGUI : ScriptComponent, IGui
{
    /// <summary>The height of a letterbox bar as a share of the screen's. 0 hides the bars.</summary>
    const float CINEBOX_SIZE = 0;

    const int SubtitleSize = 24;
    const float SubtitleHeight = 0.1f;

    /// <summary>What is drawn. It is dropped with the component, so that a fade doesn't reach into the next scene.</summary>
    sealed class Look
    {
        public DirectorGUI? current;
        public Texture? dissolver;
        public float dissolveCompletion, letterboxCompletion;
        public Color fadeColor;
        public (string Text, GuiStyle Style) overlayText = ("", GuiSkin.Label);
        public (Texture? Texture, Color Color, Vector2 Scale) overlayTexture;
        public (string Text, GuiStyle Style) subtitles = ("", GuiSkin.Label);
    }

    static Look s_look = new();

    static DirectorGUI() => Game.Ended += static () =>
    {
        s_look = new();
        OnFadeUpdated = null;
        OnLetterboxUpdated = null;
    };

    /// <summary>If set, shows fades instead of the overlay.</summary>
    public static Action<Color>? OnFadeUpdated { get; set; }

    /// <summary>If set, shows the letterbox instead of the overlay.</summary>
    public static Action<float>? OnLetterboxUpdated { get; set; }

    public static Texture? dissolver => s_look.dissolver;
    public static float dissolveCompletion => s_look.dissolveCompletion;
    public static float letterboxCompletion => s_look.letterboxCompletion;
    public static Color fadeColor => s_look.fadeColor;

    /// <summary>The scene's overlay; made on the director camera's object on first use.</summary>
    public static DirectorGUI current
    {
        get
        {
            if (!s_look.current) s_look.current = SceneObject.FindFirst<DirectorGUI>();
            if (!s_look.current) s_look.current = DirectorCamera.current.Object.Add<DirectorGUI>();
            return s_look.current;
        }
    }

    public static void UpdateFade(Color color)
    {
        if (OnFadeUpdated is { } show) show(color);
        else s_look.fadeColor = color;
    }

    /// <param name="completion">0 for no bars, 1 for whole ones.</param>
    public static void UpdateLetterbox(float completion)
    {
        if (OnLetterboxUpdated is { } show) show(completion);
        else s_look.letterboxCompletion = completion;
    }

    /// <param name="texture">Covers the picture at completion 0, and is gone at 1.</param>
    public static void UpdateDissolve(Texture? texture, float completion)
    {
        s_look.dissolver = texture;
        s_look.dissolveCompletion = completion;
    }

    /// <param name="text">Empty for none.</param>
    public static void UpdateOverlayText(string text, Color color, int size, TextAnchor anchor) =>
        s_look.overlayText = (text, GuiSkin.Label with { Color = color, FontSize = size, Anchor = anchor });

    /// <param name="scale">1 covers the screen.</param>
    public static void UpdateOverlayTexture(Texture? texture, Color color, Vector2 scale) =>
        s_look.overlayTexture = (texture, color, scale);

    /// <param name="text">Empty for none.</param>
    public static void UpdateSubtitles(string text, Color color) =>
        s_look.subtitles = (text, GuiSkin.Label with { Color = color, FontSize = SubtitleSize, Anchor = TextAnchor.MiddleCenter });

    void IGui.OnGui()
    {
        var look = s_look;
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        if (look.dissolver) Gui.Draw(screen, new(1, 1, 1, 1 - look.dissolveCompletion), look.dissolver);
        if (look.letterboxCompletion > 0) DrawLetterbox(screen, look.letterboxCompletion);
        if (look.fadeColor.a > 0) Gui.Draw(screen, look.fadeColor);

        var (text, textStyle) = look.overlayText;
        if (text != "") Gui.Label(screen, text, textStyle);
        var (texture, tint, scale) = look.overlayTexture;
        if (texture) Gui.Draw(Centred(screen, scale), tint, texture);
        var (subtitles, subtitleStyle) = look.subtitles;
        var subtitlePlace = new Rect(0, screen.height * (1 - SubtitleHeight), screen.width, screen.height * SubtitleHeight);
        if (subtitles != "") Gui.Label(subtitlePlace, subtitles, subtitleStyle);
    }

    protected override void DestroyStep()
    {
        if (ReferenceEquals(s_look.current, this)) s_look = new();
    }

    static void DrawLetterbox(Rect screen, float completion)
    {
        var color = new Color(0.05f, 0.05f, 0.05f, completion);
        var height = Easing.Ease(EaseType.QuadraticInOut, 0, CINEBOX_SIZE, completion) * screen.height;
        Gui.Draw(new(0, 0, screen.width, height), color);
        Gui.Draw(new(0, screen.height - height, screen.width, height), color);
    }

    static Rect Centred(Rect screen, Vector2 scale)
    {
        var (width, height) = (screen.width * scale.x, screen.height * scale.y);
        return new((screen.width - width) / 2, (screen.height - height) / 2, width, height);
    }
}
