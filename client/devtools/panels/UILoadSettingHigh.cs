using System;
using Engine;
using Engine.Rendering;
using Engine.Scenes;
using Engine.UI;

namespace KZ;

/// <summary>A panel of test buttons, which it makes itself: test scenes, frame rate, canvases and broken particle materials.</summary>
public sealed class UILoadSettingHigh : ScriptComponent
{
    const string TestScene = "DebugStart_Lua", Picture = "screencapture.png";
    const float ButtonWidth = 150;
    const int Columns = 5, LowestFPS = 20, HighestFPS = 30;

    /// <summary>The next debug start runs the animation or the skill test. Both last for the run.</summary>
    public static bool IsAnimationTest, IsSkillTest;

    public static int curFPS = HighestFPS;

    /// <summary>The place of the next button.</summary>
    int buttonIndex;

    /// <summary>Whether <see cref="SetCanvas"/> hides canvases (0) or shows them (1).</summary>
    int state;

    static UILoadSettingHigh() => Game.Ended += static () =>
    {
        IsAnimationTest = IsSkillTest = false;
        curFPS = HighestFPS;
    };

    [Message]
    public void ShowAnimationTestScene()
    {
        IsAnimationTest = true;
        SceneManager.Load(TestScene);
    }

    [Message]
    public void ShowSkillTestScene()
    {
        IsSkillTest = true;
        SceneManager.Load(TestScene);
    }

    /// <summary>Has no effect, like the tests of payment, sharing and the SDKs below.</summary>
    [Message] public void GetIAPProducts() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void IAPBuyProduct() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void IAPBuyProduct2() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void InitIAPManager() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void InitHubSDKManager() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void IAPTestMsg() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void ShareTestWB() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void ShareTestWX() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void ShareTestWXM() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void ShareTestQQ() { }

    /// <inheritdoc cref="GetIAPProducts"/>
    [Message] public void ShareTestQZone() { }

    /// <summary>Lowers the frame rate by 1, from the lowest back to the highest.</summary>
    public void SetFPS(SceneObject button, Label text)
    {
        curFPS--;
        if (curFPS < LowestFPS) curFPS = HighestFPS;
        Application.TargetFrameRate = curFPS;
        SetCaption(text, $"SetFPS {curFPS}");
    }

    /// <summary>Hides one more canvas at each call; when all are hidden, shows them one by one.</summary>
    [Message]
    public void SetCanvas()
    {
        bool hides = state == 0;
        foreach (var canvas in SceneObject.FindAll<Canvas>(inactive: true))
        {
            if (canvas.Object.Name.Contains("LOD", StringComparison.Ordinal) || canvas.Object.Active != hides) continue;
            canvas.Object.SetActive(!hides);
            return;
        }
        state = 1 - state;
    }

    [Message]
    public void SetOverlayCanvas()
    {
        foreach (var canvas in SceneObject.FindAll<Canvas>(inactive: true)) canvas.Space = CanvasSpace.Overlay;
    }

    /// <summary>Logs each particle renderer that lacks a working material, with its path.</summary>
    [Message]
    public void CheckParticleWithNull()
    {
        var renderers = SceneObject.FindAll<ParticleRenderer>(inactive: true);
        foreach (var renderer in renderers)
        {
            if (IsBroken(renderer.SharedMaterial)) Report(renderer.Transform);
            foreach (var material in renderer.SharedMaterials)
                if (IsBroken(material)) Report(renderer.Transform);
        }
        if (renderers.Length > 0) Log.Line("check null mat");
    }

    /// <summary>Saves a picture of the screen at the end of the frame. Returns its path.</summary>
    public string CapturePic()
    {
        string path = WJUtils.GetPersistentDataPath(Picture);
        Log.Line($"Share Test image path: {path}");
        Run(ScreenShot.SaveAtFrameEnd(path));
        return path;
    }

    protected override void StartStep()
    {
        AddButton("AnimationTest", ShowAnimationTestScene);
        AddButton("SkillTest", ShowSkillTestScene);
        AddButton("iapGetProducts", GetIAPProducts);
        AddButton("buyProduct", IAPBuyProduct);
        AddButton("buyProduct2", IAPBuyProduct2);
        AddButton($"SetFPS-{curFPS}", SetFPS);
        AddButton("SetCanvas", SetCanvas);
        AddButton("ChkNullParticel", CheckParticleWithNull);
        AddButton("SetOverlayCanvas", SetOverlayCanvas);
    }

    /// <summary>A material without a shader has the engine's error shader.</summary>
    static bool IsBroken(Material? material) => !material || material.Shader.Name.Contains("Error", StringComparison.Ordinal);

    static void Report(Transform place)
    {
        string path = "";
        for (Transform? above = place; above; above = above.Parent) path += $"---{above.Object.Name}";
        Log.Error(path);
    }

    /// <summary>A long caption is made smaller, so that it fits onto its button.</summary>
    static void SetCaption(Label label, string text)
    {
        label.Text = $"<color=#0000ff><size=28>{text}</size></color>";
        label.RectTransform.LocalScale = Vector3.One * Math.Min(1, ButtonWidth / label.PreferredWidth);
    }

    void AddButton(string text, Action action) => AddButton(text, (_, _) => action());

    void AddButton(string text, Action<SceneObject, Label> action)
    {
        var button = NewPart<Image>("Button", Transform).Object.Add<Button>();
        button.Transform.LocalPosition = new(buttonIndex % Columns * 200 - 500, buttonIndex / Columns * -70 - 120, 0);
        var label = NewPart<Label>("Text", button.Transform);
        label.Font = Font.Named("Arial.ttf");
        label.Alignment = TextAnchor.MiddleCenter;
        label.Horizontal = Label.HorizontalWrap.Overflow;
        SetCaption(label, text);
        button.Clicked.Add(() => action(button.Object, label));
        buttonIndex++;
    }

    static T NewPart<T>(string name, Transform parent) where T : Graphic, new()
    {
        var part = new SceneObject(name).Add<T>();
        part.RectTransform.SetParent(parent, keepWorld: false);
        part.RectTransform.LocalScale = Vector3.One;
        part.RectTransform.SizeDelta = new(ButtonWidth, 60);
        return part;
    }
}
