using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A button that takes a device off the developers' white list. It appears after a delay, in release builds only.</summary>
public sealed class UIRepairGame : ScriptComponent
{
    const float Delay = 3;

    public SceneObject confirmPanel = null!;
    public Button buttonConfirm = null!, buttonCancel = null!;
    public Label confirmText = null!;
    public string errorStringFormat = "";

    protected override void CreateStep()
    {
        Object.SetActive(false);
        // The timeout belongs to the parent, because it wouldn't advance on an inactive object.
        ITweenHelper.CreateTimeout(Transform.Parent!.Object, Appear, Delay);
    }

    void Appear()
    {
        if (!this || Application.IsDebugBuild) return;
        Object.SetActive(true);
        var button = Get<Button>()!;
        button.Clicked = new();
        button.Clicked.Add(Ask);
        buttonConfirm.Clicked.Add(Confirm);
        buttonCancel.Clicked.Add(Close);
    }

    void Ask()
    {
        confirmPanel.SetActive(true);
        confirmText.Text = errorStringFormat;
    }

    void Confirm()
    {
        Close();
        KZCheat.ClearFiles();
    }

    void Close() => confirmPanel.SetActive(false);
}
