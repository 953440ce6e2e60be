using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A button that takes a device off the developers' white list. It appears after a while, and in release builds only.</summary>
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
        // On the parent, since time stands still for an inactive object.
        ITweenHelper.CreateTimeout(Transform.Parent!.Object, Appear, Delay);
    }

    void Appear()
    {
        if (!this || Application.IsDebugBuild) return;
        Object.SetActive(true);
        (Get<Button>()!.Clicked = new()).Add(Ask);
        buttonConfirm.Clicked.Add(Confirm);
        buttonCancel.Clicked.Add(Close);
    }

    void Ask()
    {
        confirmPanel.SetActive(true);
        confirmText.Text = errorStringFormat;
    }

    [Awaits("KZCheat", "then call ClearFiles")]
    void Confirm() => Close();

    void Close() => confirmPanel.SetActive(false);
}
